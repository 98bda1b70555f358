/**
 * The answer to a page that asks for a long file: the page reads it from the disk by itself. On the way of all other
 * answers, four years of a busy driver take three times as long.
 */
export class JsonFile {
  constructor(
    private readonly path: string,
    /** What the page is told when the text is no JSON. */
    readonly invalid: string,
    private readonly release: () => void,
  ) {}

  /** Whoever gets this answer reads it, once: nobody writes the file before the action has ended. */
  async use<T>(read: (path: string) => Promise<T>): Promise<T> {
    try {
      return await read(this.path)
    } finally {
      this.release()
    }
  }
}
