import { IDeviceGuidProvider } from '#app/services/DeviceGuidProvider';
import { IAndroidIdProvider } from '#app/services/IAndroidIdProvider';
import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { ArgumentOutOfRangeException } from '#core/errors';
import { mapper } from '#core/records/mapper';
import { IGameThreadDispatcher } from '#core/tasks/IGameThreadDispatcher';
import { runAndForget } from '#core/tasks/tasks';
import { Game } from '#engine/scene/Game';
import { IBundleRepository, IDownloadQueue } from '#net/resources/downloadStatus';
import { ITestController } from '../TestController';
import type { IHttpCommand } from './IHttpCommand';

export class ClearAuthContextHttpCommand implements IHttpCommand {
  private readonly testController = inject(ITestController);

  execute() {
    this.testController.clearAuthContext();
    return JSON.stringify('User info removed');
  }
}

export class DownloadQueueStatusHttpCommand implements IHttpCommand {
  private readonly downloadQueue = inject(IDownloadQueue);
  private readonly bundleRepository = inject(IBundleRepository);

  execute() {
    const queued = this.downloadQueue.items.map((id) => {
      const bundle = this.bundleRepository.get(id);
      return {
        id,
        resources: bundle?.resources,
        offset: bundle?.offset,
        size: bundle?.size,
        progress: bundle?.progress,
      };
    });
    return JSON.stringify({ active: 'not implemented', queued });
  }
}

export class ShowServicePopupHttpCommand implements IHttpCommand {
  private readonly testController = inject(ITestController);
  private readonly gameThread = inject(IGameThreadDispatcher);

  execute() {
    const showing = this.gameThread.toGameThreadAsync(() => this.testController.showServicePopupAsync());
    runAndForget(showing, this, 'Could not show the service popup');
  }
}

/** From an automation run to the developer tools. */
export class TestMessage {
  constructor(readonly value: unknown) {}
}

export class PublishEventHttpCommand implements IHttpCommand {
  private readonly publisher = inject(IEventPublisher);

  execute(value: unknown) {
    this.publisher.sendMessage(new TestMessage(value));
  }
}

export class DeviceInfoModel {
  guid = '';
  androidId = '';
}

export class SetDeviceIdsHttpCommand implements IHttpCommand {
  private readonly guidProvider = inject(IDeviceGuidProvider);
  private readonly androidIdProvider = inject.optional(IAndroidIdProvider);

  execute(value: unknown) {
    const { guid, androidId } = mapper.read(DeviceInfoModel, value);
    this.guidProvider.setDeviceGuid(guid);
    this.androidIdProvider?.setAndroidId(androidId);
  }
}

export class SetTimeScaleHttpCommand implements IHttpCommand {
  private readonly game = inject(Game);

  execute(value: unknown) {
    const scale = mapper.read(Number, value);
    if (scale < 0) throw new ArgumentOutOfRangeException('scale');
    this.game.timeScale = scale;
    return JSON.stringify(this.game.timeScale);
  }
}
