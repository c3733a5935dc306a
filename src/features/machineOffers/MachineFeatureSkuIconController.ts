import { ViewController } from '#app/ui/controllers/ViewController';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { DynamicAssetsLoadingFinishedEvent } from '#framework/assets/assetEvents';
import { OwnPictureLoader } from '../common/rewards/icons/OwnPictureLoader';
import { MachineOfferArt } from './BaseGameSkuProvider';
import { MachineFeatureSkuIconUiControl } from './machineOfferViews';

/** The picture of a package of spins. When its art is not there yet, it follows as soon as that has come. */
export class MachineFeatureSkuIconController extends ViewController<MachineFeatureSkuIconUiControl> {
  override readonly handle = handles(this, on(DynamicAssetsLoadingFinishedEvent, this.showArtAsync));
  private readonly art = this.owns(new MachineOfferArt());
  private readonly pictures = inject.factory(OwnPictureLoader)();
  private isShown = false;

  constructor(private readonly assetId: number) {
    super({ view: MachineFeatureSkuIconUiControl });
  }

  protected override onRun() {
    this.runAndForget(this.showArtAsync(), 'Could not show the art of the spins');
  }

  private async showArtAsync() {
    if (this.isShown) return;
    const { machineButtonUrl, benefitIconUrl } = (await this.art.getAssetsAsync(this.assetId, this.disposeToken)) ?? {};
    const url = machineButtonUrl ?? benefitIconUrl;
    if (!url || this.isShown) return;
    this.isShown = true;
    await this.pictures.showAsync(this.view, url);
  }
}
