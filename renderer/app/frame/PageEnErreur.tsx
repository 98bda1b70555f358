import { Component, type ReactNode } from 'react'
import { errorMessage } from '../../../shared/errorMessage'
import { EcranErreur } from './EcranErreur'

/** Keeps the frame alive when a page fails to draw, so that the driver can go elsewhere. */
export class PageEnErreur extends Component<{ children: ReactNode }, { erreur?: unknown }> {
  override state: { erreur?: unknown } = {}

  static getDerivedStateFromError(erreur: unknown) {
    return { erreur }
  }

  override render() {
    const { erreur } = this.state
    if (erreur === undefined) return this.props.children
    return (
      <div className="grid h-full place-items-center">
        <EcranErreur message={errorMessage(erreur)} onReessayer={() => this.setState({ erreur: undefined })} />
      </div>
    )
  }
}
