import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { RemoteResourceBundleManager } from '#net/resources/RemoteResourceBundleManager';
import { ProgressState } from '#net/resources/RemoteResourceProgressReporter';
import { RemoteResourceSettings } from '#net/resources/RemoteResourceSettings';
import { ContentManagerAssistant } from './ContentManagerAssistant';
import {
  MachineDownloadFailEvent,
  MachineDownloadFinishEvent,
  MachineDownloadHideIconEvent,
  MachineDownloadProgressEvent,
  MachineDownloadShowIconEvent,
  MachineDownloadStartEvent,
} from './machineDownloadEvents';
import type { RemoteMachineResource } from './RemoteMachineProvider';

const eventOfState = {
  [ProgressState.Pending]: MachineDownloadShowIconEvent,
  [ProgressState.Delayed]: MachineDownloadShowIconEvent,
  [ProgressState.Progress]: MachineDownloadStartEvent,
  [ProgressState.Done]: MachineDownloadHideIconEvent,
};

/** Downloads the packages of machines, and tells the lobby how far they are. */
export class MachineResourceManager extends RemoteResourceBundleManager<number, RemoteMachineResource> {
  private readonly bus = inject(IEventPublisher);

  constructor() {
    super(new RemoteResourceSettings('machine_resources'), inject(ContentManagerAssistant));
    const { progressUpdated, progressStateUpdated } = this.progressReporter;
    progressUpdated.add((id, progress) => this.bus.sendMessage(new MachineDownloadProgressEvent(id, progress)), this);
    progressStateUpdated.add((id, state) => this.bus.sendMessage(new eventOfState[state]([id])), this);
    this.queue.downloaded.add((id) => this.bus.sendMessage(new MachineDownloadFinishEvent([id])), this);
    this.queue.downloadFailed.add((id) => this.bus.sendMessage(new MachineDownloadFailEvent([id])), this);
  }
}
