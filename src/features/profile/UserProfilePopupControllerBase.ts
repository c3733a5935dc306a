import { IStageFactory } from '#app/stages/IStageFactory';
import { IStageManager } from '#app/stages/IStageManager';
import { topStageOf } from '#app/stages/topStage';
import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { Popup } from '#app/ui/popups/Popup';
import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { IUserAvatarProvider, type ProfilePopupParams } from '../common/bottomPanel/profile';
import { ProfileExceptionHandler } from './ProfileLauncher';
import { ProfileService } from './ProfileService';
import type { UserBadgesParams } from './showroom/badgeRecords';
import { ShowroomSubStage } from './showroom/ShowroomPopupController';

export abstract class UserProfilePopupControllerBase<
  P extends ProfilePopupParams,
  V extends PopupLayoutBase<any>,
> extends Popup<V> {
  protected readonly avatarProvider = inject(IUserAvatarProvider);
  protected readonly service = inject(ProfileService);
  /** Is held while something stands over the popup, so that a double press opens it once. */
  protected readonly opening = this.owns(new LockWithCancellation());
  private readonly stageFactory = inject(IStageFactory);
  private readonly stageManager = inject(IStageManager);

  constructor(
    view: ViewSettings<V>['view'],
    protected readonly parameters: P,
  ) {
    super({ view, errors: ProfileExceptionHandler });
  }

  protected async showShowroomAsync(parameters: UserBadgesParams) {
    using _ = this.opening.firstOnly();
    using owned = new DisposableStore();
    const showroom = owned.add(this.stageFactory.getStage(ShowroomSubStage));
    await topStageOf(this.stageManager.currentStage).showSubStage(showroom, parameters);
  }

  protected override onDispose() {
    this.avatarProvider.dispose();
    super.onDispose();
  }
}
