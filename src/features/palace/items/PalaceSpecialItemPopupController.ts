import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { IPalaceDynamicAssetsProvider } from '../data/PalaceDynamicAssetsProvider';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import type { SpecialItemReceivedOpenData } from '../data/palaceModels';
import { palaceSpecialItemHammer, palaceSpecialItemPopup } from '../screen/PalaceParts.scene';

export class PalaceSpecialItemPopupUiControl extends ui(PopupV3Layout, palaceSpecialItemPopup, {
  putUpClicked: 'putUpBtn',
}) {
  private readonly leavesPattern = this.nodes.leavesText.text;

  setLeaves(amount: number) {
    this.nodes.leavesText.text = this.leavesPattern.replace('20', String(amount));
  }
}
export class PalaceSpecialItemHammerUiControl extends ui(SceneUiControlBase, palaceSpecialItemHammer) {}

/** Shows what was won beside the reels. The palace puts it up when the popup has closed. */
export class PalaceSpecialItemPopupController extends popup({
  view: PalaceSpecialItemPopupUiControl,
  errors: PalaceExceptionHandler,
}) {
  private readonly assets = this.owns(inject(IPalaceDynamicAssetsProvider));

  constructor(
    private readonly item: SpecialItemReceivedOpenData,
    private readonly pictureUrl: string,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, item, disposeToken: token } = this;
    const { pictureHolder, hammerHolder: parent } = view.nodes;
    view.setLeaves(item.leavesValue);
    await this.assets.loadImageAsync(this.pictureUrl, pictureHolder, token);
    const kind = MathHelper.clamp(item.boxType, 1, 3);
    await this.controls.createAndInitializeAsync(PalaceSpecialItemHammerUiControl, { parent, token }, kind);
    view.putUpClicked.add(view.dismiss, view);
  }
}
