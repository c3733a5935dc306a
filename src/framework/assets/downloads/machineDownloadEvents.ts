abstract class MachinesEvent {
  constructor(readonly gameIds: readonly number[]) {}
}

export class MachineDownloadStartEvent extends MachinesEvent {}
export class MachineDownloadFinishEvent extends MachinesEvent {}
export class MachineDownloadFailEvent extends MachinesEvent {}
/** The machines are not on the device, and not on their way. */
export class MachineDownloadShowIconEvent extends MachinesEvent {}
export class MachineDownloadHideIconEvent extends MachinesEvent {}

export class MachineDownloadProgressEvent {
  constructor(
    readonly gameId: number,
    /** It lies between 0 and 1. */
    readonly progress: number,
  ) {}
}
