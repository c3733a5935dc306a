import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DynamicComponentLoadingStatus } from '../enums/DynamicComponentLoadingStatus';
import { RemoteAssetsType } from '../enums/RemoteAssetsType';
import { IApplicationErrorsEventStream } from '../services/eventstream/reporters/ApplicationErrorsEventStreamBase';
import { DynamicAssetsLoadingFinishedEvent, PackageGroupFailed, PackageGroupReady } from './assetEvents';
import { IAssetsChecker } from './IAssetsChecker';

export interface IFeatureAssetsReadyController {
  readonly isAssetsReady: boolean;
  /** Goes on waiting after a failed download, which may be tried again. */
  whenReadyAsync(token?: CancellationToken): Promise<void>;
}
export const IFeatureAssetsReadyController = service<IFeatureAssetsReadyController>('IFeatureAssetsReadyController');

/**
 * Follows the loading of a feature's assets. `GameRoomFeatureAssetsReadyController` asks the checker that is registered
 * under "GameRoom", unless its registration names another one with `withKeyed`.
 */
export abstract class FeatureAssetsReadyControllerBase implements IFeatureAssetsReadyController {
  readonly #featureName = this.constructor.name.replace(/(Feature)?AssetsReadyController$/, '');
  readonly #checker = inject.optional(IAssetsChecker) ?? inject(IAssetsChecker, this.#featureName);
  readonly #errors = inject(IApplicationErrorsEventStream);
  readonly #arrived = new Signal();

  constructor() {
    listens(
      this,
      on(PackageGroupReady, () => this.#arrived.emit()),
      on(PackageGroupFailed, this.#onPackageFailed),
      on(DynamicAssetsLoadingFinishedEvent, this.#onDynamicAssetsFinished),
    );
  }

  get isAssetsReady() {
    return this.#checker.isAssetsReady();
  }

  async whenReadyAsync(token?: CancellationToken) {
    while (!this.isAssetsReady) await waitForAsync(this.#arrived, token);
  }

  #onPackageFailed({ assetsType }: PackageGroupFailed) {
    if (this.#checker.neededRemoteAssets.includes(assetsType)) {
      this.#report(`the package ${RemoteAssetsType[assetsType]}`);
    }
  }

  #onDynamicAssetsFinished({ assetsType, status }: DynamicAssetsLoadingFinishedEvent) {
    if (status === DynamicComponentLoadingStatus.Completed) this.#arrived.emit();
    else if (this.#checker.neededDynamicAssets.includes(assetsType)) this.#report('the dynamic assets');
  }

  #report(what: string) {
    this.#errors.applicationErrorsTracking(`${this.#featureName}_FeaturesError`, `Could not load ${what}`);
  }
}
