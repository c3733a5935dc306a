import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import { ArgumentNullException } from '#core/errors';
import { FormatUtil } from '#core/FormatUtil';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { BenefitIconType } from '#framework/enums/BenefitIconType';
import { BenefitIconUiControlSize } from '#framework/enums/BenefitIconUiControlSize';
import { CollectibleType } from '#framework/enums/CollectibleType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { CraftingBoxTypes } from '../crafting/craftingBoxes';
import { OwnPictureLoader } from '../rewards/icons/OwnPictureLoader';

const otherNames: Partial<Record<BenefitIconType, string>> = {
  [BenefitIconType.Chest]: 'chest1',
  [BenefitIconType.Chests]: 'chest1',
  [BenefitIconType.CraftingPointsBooster]: 'boosterIndicator',
  [BenefitIconType.PetAccessory]: 'PetAccessory1',
};

/** Loads the icons of benefits by their names. An icon that cannot be had is `undefined`, and callers leave it out. */
export class BenefitIconsUiControlFactory {
  private readonly controls = inject(IUiControlFactory);
  private readonly assets = inject(IRemoteAssetsCommander);
  private readonly ownPictures = inject.factory(OwnPictureLoader)();

  /** A variant without an icon of its own gets that of its kind. */
  async getBenefitIconUiControl(
    type: BenefitIconType,
    variantId = 0,
    size = BenefitIconUiControlSize.Default,
    _value = 0,
  ): Promise<SceneUiControlBase | undefined> {
    const { BenefitBoxIconUiControl, BenefitIconSceneUiControl, StampCardIconUiControl } =
      await import('./iconControls');
    const big = size === BenefitIconUiControlSize.Default ? '' : 'Big';
    if (type === BenefitIconType.CraftingBox) {
      const box = `box${MathHelper.clamp(variantId, 0, CraftingBoxTypes.Gold) + 1}${big}`;
      return this.controls.tryCreateAndInitializeAsync(BenefitBoxIconUiControl, {}, box);
    }
    if (type === BenefitIconType.StampCard && size === BenefitIconUiControlSize.Default) {
      return this.controls.tryCreateAndInitializeAsync(StampCardIconUiControl);
    }
    const name = otherNames[type] ?? BenefitIconType[type].replace(/^./, (first) => first.toLowerCase());
    const variant = name.replace(/\d*$/, String(variantId));
    return this.getBenefitUiControlInternal(
      BenefitIconSceneUiControl.names.includes(variant) ? variant : name,
      0,
      size !== BenefitIconUiControlSize.Default,
    );
  }

  /** Gives the icon of a wheel or a machine the picture that its info names. */
  async initIconAsync(icon: SceneUiControlBase | undefined, info: { readonly benefitIconUrl?: string } | undefined) {
    const { BenefitIconSceneUiControl } = await import('./iconControls');
    if (icon instanceof BenefitIconSceneUiControl && !icon.isDisposed) {
      await this.ownPictures.showAsync(icon, info?.benefitIconUrl);
    }
  }

  async getBenefitUiControlInternal(uiControlName: string, count = 0, big = false) {
    if (!uiControlName) throw new ArgumentNullException('uiControlName');
    const name = big ? `${uiControlName}Big` : uiControlName;
    try {
      const { BenefitIconSceneUiControl } = await import('./iconControls');
      return await this.controls.createAndInitializeAsync(
        BenefitIconSceneUiControl,
        {},
        count ? FormatUtil.formatSingle(name, count) : name,
      );
    } catch {
      return undefined;
    }
  }

  async getBenefitObjectOrDefault(name: string, defaultName: string) {
    if (!this.assets.isDownloaded(RemoteAssetsType.BenefitIcons)) return undefined;
    return (await this.getBenefitUiControlInternal(name)) ?? this.getBenefitUiControlInternal(defaultName);
  }

  getCraftingBoosterBenefitUiControl() {
    return this.getBenefitUiControlInternal('boosterIndicator');
  }

  getTokensUiControlAsync() {
    return this.getBenefitUiControlInternal('tokens');
  }
}
export { BenefitIconsUiControlFactory as IBenefitIconsUiControlFactory };

export function chestIconType(chestTypeId: CollectibleType) {
  if (chestTypeId === CollectibleType.GoldenJokerChest) return BenefitIconType.GoldenJokerChest;
  return chestTypeId === CollectibleType.JokerChest ? BenefitIconType.JokerChest : BenefitIconType.Chest;
}
