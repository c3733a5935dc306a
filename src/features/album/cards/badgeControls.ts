import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { albumBadge, specialItemIcon } from '../Album.scene';
import { CollectiblesConstants } from '../data/albumModels';

export class AlbumBadgeUiControl extends ui(SceneUiControlBase, albumBadge) {}

export class SpecialItemBigBenefitIconUiControl extends ui(LayoutElementUiControl, specialItemIcon) {
  showKind(subType: string) {
    this.nodes.kind.spriteRenderer.frame = subType === CollectiblesConstants.POWER_ITEM ? 1 : 0;
    return this;
  }
}
