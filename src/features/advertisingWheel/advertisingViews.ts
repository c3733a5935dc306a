import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { InvalidOperationException } from '#core/errors';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { placeAround, turnAboutMiddle } from '../common/progress/wheel/wheelGeometry';
import { type AdvertisingReward, AdvertisingRewardType, AdvertisingWheelRewardIconName } from './advertisingModels';
import { advertisingRewardIcon, advertisingRewardPopup, advertisingWheel } from './AdvertisingWheel.scene';

const { Jackpot, SpecialCoins, SpecialChest, SpecialCraftBox } = AdvertisingRewardType;
export const isSpecial = (type: AdvertisingRewardType) => [SpecialCoins, SpecialChest, SpecialCraftBox].includes(type);

function faceOf({ rewardType, coins, isCoins, isChest, isCraftBox, minutes }: AdvertisingReward) {
  if (isChest) return ['Chest', 'Cards'] as const;
  if (isCraftBox) return ['CraftBox', 'Food'] as const;
  if (!isCoins) return ['Booster', `${minutes} min`] as const;
  const kind = rewardType === Jackpot ? 'Jackpot' : rewardType === SpecialCoins ? 'SpecialCoins' : 'Coins';
  return [kind, TypeExtensions.toShortenedString(coins, 3)] as const;
}

export class AdvertisingWheelUiControl extends ui(PopupV3Layout, advertisingWheel, { spinClicked: 'spinBtn' }) {
  /** The wheel spins by itself, and ends with its reward. */
  override onNavigateBack() {}

  setWedges(rewards: readonly AdvertisingReward[]) {
    const { wheelTransform, wedges, wedgeText, kindStates } = this.nodes;
    if (rewards.length > wedges.length) {
      throw new InvalidOperationException('The advertising wheel has too many rewards');
    }
    turnAboutMiddle(wheelTransform);
    placeAround(wheelTransform, wedges, rewards.length, 34);
    for (const [index, [kind, words]] of rewards.map(faceOf).entries()) {
      kindStates[index]!.postStateMachineEvent(kind);
      wedgeText[index]!.text = words;
    }
    this.setWedgesColor(rewards.map(({ rewardType }) => rewardType));
  }

  setWedgesColor(types: readonly AdvertisingRewardType[]) {
    for (const [index, type] of types.entries()) {
      const plain = index % 2 ? 'COLOR_2' : 'COLOR_1';
      this.nodes.wedges[index]!.postStateMachineEvent(
        type === Jackpot ? 'JACKPOT' : isSpecial(type) ? 'SPECIAL_REWARD' : plain,
      );
    }
  }
}

export class AdvertisingRewardPopupUiControl extends ui(PopupV3Layout, advertisingRewardPopup, {
  collectClicked: 'collectBtn',
  closeClicked: 'closeBtn',
}) {
  override readonly navigationSettings = new NavigationSettings(true);

  override onNavigateBack() {
    if (this.nodes.closeBtn.visible) this.dismiss();
  }
}

export class AdvertisingRewardIconUiControl extends ui(SceneUiControlBase, advertisingRewardIcon) {
  setName(name: AdvertisingWheelRewardIconName) {
    this.nodes.nameStates.postStateMachineEvent(
      AdvertisingWheelRewardIconName[name] as keyof typeof AdvertisingWheelRewardIconName,
    );
  }

  setMinutes(minutes: number) {
    this.nodes.minutesText.text = `${minutes} minutes`;
  }
}
