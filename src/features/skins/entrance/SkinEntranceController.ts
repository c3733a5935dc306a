import { ViewController } from '#app/ui/controllers/ViewController';
import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import {
  DynamicAssetsLoadingFinishedEvent,
  PackageGroupFailed,
  PackageGroupReady,
} from '#framework/assets/assetEvents';
import { IResourcesPriorityRaiser } from '#framework/assets/ResourcesPriorityRaiser';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSession } from '#framework/services/session/IGameSession';
import { ISkinableUnitProvider } from '#machines/framework/screen/stage/SkinableUnitProvider';
import { SkinSpinExceptionHandler } from '../data/skinSpinErrors';
import { ISkinSpinService } from '../data/SkinSpinService';
import { SkinGalleryLauncher } from '../gallery/SkinGalleryLauncher';
import { SkinSpinAssetsChecker, SkinSpinUnlockedService } from '../skinServices';
import { SkinEntranceUiControl } from './skinControls';

/** From this width on, the footer leaves room at its left edge, and the button does not need that above it. */
const roomyWidth = 1000;
const wayIntoFooter = 82;

/** Keeps the button beside the footer current: it counts the skins that the player has won and not taken yet. */
export class SkinEntranceController extends ViewController<SkinEntranceUiControl> {
  override readonly handle = handles(
    this,
    on(PackageGroupReady, this.onPackage),
    on(PackageGroupFailed, this.onPackage),
    on(DynamicAssetsLoadingFinishedEvent, this.updateSkinEntranceUiSafeAsync),
  );
  private readonly skinableUnits = inject(ISkinableUnitProvider);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly session = inject(IGameSession);
  private readonly service = inject(ISkinSpinService);
  private readonly assetsChecker = inject(SkinSpinAssetsChecker);
  private readonly unlockedService = inject(SkinSpinUnlockedService);
  private readonly priorityRaiser = inject(IResourcesPriorityRaiser);
  private readonly screenManager = inject(IScreenManager);
  private readonly gallery = inject.factory(SkinGalleryLauncher)();
  private unlocked = false;

  constructor() {
    super({ view: SkinEntranceUiControl, errors: SkinSpinExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    view.setAvailable(false);
    this.owns(this.screenManager.projectionChanged.add(this.placeButton, this));
    this.placeButton();
    this.skinableUnits.updateSkinEntranceUi(view);
    if (this.skinableUnits.isPowerPlayShown) view.hideSkinSpinUi();
    this.servePresses(
      view.entranceClicked,
      () => this.gallery.openAsync(this.disposeToken),
      'Could not open the skins',
    );
    this.owns(this.service.state.changed.add(this.updateNotificationAsync, this, 'Could not count the new skins'));
    this.owns(this.session.levelChanged.add(this.onLevelChanged, this, 'Could not read the skins'));
  }

  protected override onRun() {
    super.onRun();
    if (!this.assetsChecker.isRemoteReady()) this.priorityRaiser.raisePriority(this.assetsChecker.neededRemoteAssets);
    this.runAndForget(this.updateSkinEntranceUiSafeAsync(), 'Could not show the skins');
  }

  private placeButton() {
    const { width } = this.screenManager.projection;
    this.view.rootNode.transformModel.y = width < roomyWidth ? 0 : wayIntoFooter;
  }

  private get isNotAvailable() {
    return (
      !this.unlocked || !this.featuresChecker.isEnabled(FeatureType.SpinSkin) || !this.assetsChecker.isAssetsReady()
    );
  }

  private onPackage({ assetsType }: PackageGroupReady | PackageGroupFailed) {
    return assetsType === RemoteAssetsType.SkinSpinBooster ? this.updateSkinEntranceUiSafeAsync() : undefined;
  }

  /** A level may bring a skin. */
  private async onLevelChanged() {
    if (!this.isNotAvailable) await this.service.state.refreshAsync(this.disposeToken);
  }

  private async updateSkinEntranceUiSafeAsync() {
    try {
      this.unlocked = await this.unlockedService.isFeatureUnlockedAsync(this.disposeToken);
      this.disposeToken.throwIfCancellationRequested();
      this.view.setAvailable(!this.isNotAvailable);
      await this.updateNotificationAsync();
      this.view.setMaintenance(false);
    } catch (error) {
      if (isCanceled(error) || this.isDisposed) return;
      this.view.setMaintenance(true);
      this.getExceptionHandler().handleException(error);
    }
  }

  private async updateNotificationAsync() {
    if (this.isNotAvailable) return this.view.removeNotification();
    const { unclaimedCount } = await this.service.getStateModelAsync(this.disposeToken);
    this.disposeToken.throwIfCancellationRequested();
    if (unclaimedCount > 0) this.view.setNotification(String(unclaimedCount));
    else this.view.removeNotification();
  }
}
