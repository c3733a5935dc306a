import { inject } from '#core/di/inject';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { Logger } from '#core/logging/Logger';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { Game } from '#engine/scene/Game';
import { INetworkStatusMonitor, NetworkConnection } from '#framework/services/connection/NetworkStatusMonitor';
import { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { ApplicationErrorsEventStreamBase } from '#framework/services/eventstream/reporters/ApplicationErrorsEventStreamBase';
import { ISegmentationClientController } from '#framework/services/switches/SegmentationClientController';
import { VersionUpdateStatus } from '#framework/services/VersionUpdateStatus';
import type { Event } from '#net/eventstream/Event';
import { LoginType } from '#net/eventstream/LoginType';
import { LoadingFunnelIdProvider } from '../login/LoadingFunnelIdProvider';
import { IAppsFlyerService } from './IAppsFlyerService';
import {
  GameLoadingEventStreamBundleStatus,
  type IGameLoadingEventStream,
  type IInstallSourceAwareSuccessor,
  StartSource,
} from './IGameLoadingEventStream';

const GIGABYTE = 2 ** 30;

/** Milliseconds since the page was opened. */
const elapsed = () => Math.round(performance.now());

export class GameLoadingEventStream
  extends ApplicationErrorsEventStreamBase
  implements IGameLoadingEventStream, IInstallSourceAwareSuccessor
{
  private readonly log = new Logger('GameLoadingEventStream');
  private readonly game = inject(Game);
  private readonly tranFunnelIdProvider = inject(LoadingFunnelIdProvider);
  private readonly deviceInfo = inject(IVarnicaDeviceInfo);
  private readonly deviceScreen = inject(IDeviceScreen);
  private readonly versionUpdateStatus = inject(VersionUpdateStatus);
  private readonly segmentationClientController = inject(ISegmentationClientController);
  private readonly networkStatusMonitor = inject(INetworkStatusMonitor);
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly appsFlyerService = inject(IAppsFlyerService);
  private readonly downloadStartTimes = new Map<string, number>();
  /** They wait for "application_started", with which the funnel begins. */
  private readonly cachedEvents: Event[] = [];
  private installSourceProvider: (() => string) | undefined;
  private userServiceVersion = '';
  private loginCompleteTime = 0;
  private isInitialized = false;
  private isLoadingCompleted = false;

  get loginType(): LoginType {
    const { newInstall, wasUpdated } = this.versionUpdateStatus;
    if (newInstall) return LoginType.NewInstall;
    return wasUpdated ? LoginType.NewVersion : LoginType.Regular;
  }

  setInstallSourceProvider(provider: () => string) {
    this.installSourceProvider = provider;
  }

  applicationStarted() {
    if (this.isInitialized) return;
    this.isInitialized = true;
    this.send(() =>
      EventStreamEventFactory.applicationStarted(
        ...this.stamp(elapsed()),
        LoginType[this.loginType],
        this.deviceInfo.systemArchitecture,
      ),
    );
    for (const event of this.cachedEvents.splice(0)) this.eventStream.write(event);
  }

  loginComplete(userServiceVersion: string, isRelogin: boolean, isSoundOn: boolean) {
    this.userServiceVersion = userServiceVersion;
    this.loginCompleteTime = elapsed();
    // A reconnect is no step of the loading any more; a sign-in that the player has asked for still counts.
    if (this.isLoadingCompleted && !isRelogin) return;
    const { width, height } = this.game.gameView.currentDisplayMode;
    this.send(() =>
      EventStreamEventFactory.loginComplete(
        ...this.stamp(this.loginCompleteTime),
        this.deviceInfo.systemArchitecture,
        userServiceVersion,
        LoginType[this.loginType],
        this.deviceInfo.gaid,
        this.appsFlyerService.getAppsflyerId(),
        this.totalRam,
        `${width}x${height}`,
        this.installSourceProvider?.() ?? 'not available',
        isRelogin ? 'Relogin' : 'Login',
        isSoundOn ? 'ON' : 'OFF',
      ),
    );
  }

  assetDownloadStarted(assetType: string) {
    this.downloadStartTimes.set(assetType, elapsed());
  }

  assetDownloadFinished(assetType: string, status: GameLoadingEventStreamBundleStatus, size = 0) {
    const now = elapsed();
    const loadTime = now - (this.downloadStartTimes.get(assetType) ?? now);
    this.downloadStartTimes.delete(assetType);
    const statusName = GameLoadingEventStreamBundleStatus[status];
    this.send(() => EventStreamEventFactory.assetsReady(...this.stamp(now), assetType, size, loadTime, statusName));
  }

  clientReady(source: StartSource) {
    if (this.isLoadingCompleted) return;
    this.isLoadingCompleted = true;
    this.send(() => {
      this.storage.set(VersionUpdateStatus.LAST_APP_VERSION_STORAGE_KEY, this.deviceInfo.applicationVersion);
      const [percent, now, funnelId] = this.stamp(elapsed());
      return EventStreamEventFactory.clientReady(
        percent,
        NetworkConnection[this.networkStatusMonitor.status.connection],
        this.deviceScreen.resourcesSize.height,
        this.deviceScreen.resourcesRatio.toString(),
        now,
        now - this.loginCompleteTime,
        LoginType[this.loginType],
        funnelId,
        this.deviceInfo.systemArchitecture,
        this.userServiceVersion,
        this.totalRam,
        StartSource[source],
      );
    });
  }

  loadingError(message: string, exception?: unknown) {
    this.applicationErrorsTracking('GameLoadingError', message, exception);
  }

  private get totalRam(): string {
    return `${Math.round((this.deviceInfo.ramTotal / GIGABYTE) * 100) / 100} Gb`;
  }

  /** What every event of the funnel begins with. */
  private stamp(time: number): [percent: number, time: number, funnelId: string] {
    return [this.segmentationClientController.getClientPercent(), time, this.tranFunnelIdProvider.getLoadingFunnelId()];
  }

  private send(build: () => Event) {
    try {
      if (this.isInitialized) this.eventStream.write(build());
      else this.cachedEvents.push(build());
    } catch (error) {
      this.log.warn('A step of the loading was not reported', error);
    }
  }
}
