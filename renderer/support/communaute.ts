/** Notes that the driver uses the program today. This version invites nobody to the community yet, and keeps no days. */
export function recordCommunityUsage(): void {}
