import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { petAccessoryBigIcon } from '../../common/benefits/BenefitIcons.scene';
import { petCouponRewardIcon } from './PetPurchasePopup.scene';
import { petStoreIcon } from './PetStore.scene';

export class PetStoreIconUiControl extends ui(SceneUiControlBase, petStoreIcon) {}
export class PetAccessoryBigIconUiControl extends ui(SceneUiControlBase, petAccessoryBigIcon) {}

/** Tells by how many percent something for the pet is cheaper than it was. */
export class PetCouponRewardIconUiControl extends ui(SceneUiControlBase, petCouponRewardIcon) {
  set discount(percent: number) {
    this.nodes.value.text = TypeExtensions.toShortenedString(percent);
  }
}
