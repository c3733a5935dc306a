/** The server has withdrawn these in-app messages. */
export class RemoveInAppEvent {
  constructor(readonly ids: readonly number[]) {}
}
