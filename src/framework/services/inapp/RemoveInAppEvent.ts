/** The server has withdrawn these in-app messages. */
export class RemoveInAppEvent {
  constructor(readonly inApps: readonly number[]) {}
}
