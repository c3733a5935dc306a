import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { topPanel } from '../Album.scene';
import { coinsText } from '../cards/cardControls';

export enum BingoTopPanelMode {
  Common,
  LastTileLeft,
  BoardFinished,
}

const clicks = { menuButtonClicked: 'menuBtn', infoButtonClicked: 'infoBtn', closeButtonClicked: 'exitBtn' } as const;

export abstract class AlbumTopPanelUiControl extends ui(SceneUiControlBase, topPanel, clicks) {
  set reward(coins: number) {
    this.nodes.rewardText.text = coinsText(coins);
  }

  set groupName(name: string) {
    this.nodes.nameText.text = name;
  }

  setTotalItemsCount(total: number, collected: number) {
    this.nodes.countText.text = `${collected} / ${total} cards`;
    this.nodes.bar.numeric.value = total ? collected / total : 0;
  }

  updateItemsCounter(show: boolean) {
    const isShowing = this.nodes.counter.isInState('SHOW') || this.nodes.counter.isInState('SHOW_STATIC_COUNTER');
    if (show && !isShowing) this.counter_SHOW();
    else if (!show && isShowing) this.counter_Hide();
    else if (!show) this.counter_Empty();
  }

  setAlbumLogo() {
    this.logo_AlbumLogo();
    this.info_Help();
  }

  setGroupLogoInfo(groupName: string) {
    this.groupName = groupName;
    this.logo_GroupLogo();
    this.info_Help();
  }

  updateCapsuleState(isCollected: boolean) {
    this.nodes.capsule.postStateMachineEvent(isCollected ? 'Completed' : 'Reward');
  }

  /** Hides the badge for 0. */
  showMultiplierBadgeValue(value: number) {
    this.nodes.multiplierText.text = `x${value}`;
    this.nodes.multiplier.postStateMachineEvent(value ? 'Show' : 'Hide');
  }

  setStarBalanceInCapsule(stars: number) {
    this.nodes.starsText.text = coinsText(stars);
  }

  /** The stars hop once they are counted. */
  async runSparesJumpAnim(token: CancellationToken) {
    await this.sparesJump_Jump_Async(token);
    this.sparesJump_Idle();
  }

  prepareStarConverterStateControls() {
    this.groupName = 'Star Store';
    this.setStarBalanceInCapsule(0);
    this.capsule_Stars();
    this.logo_NoLogo();
    this.info_Info();
  }

  setBingoBoardState(lineReward: number, bingoReward: number, mode: BingoTopPanelMode) {
    this.groupName = 'Bingo';
    this.logo_BingoLogo();
    this.info_Info();
    this.nodes.lineRewardText.text = coinsText(lineReward);
    this.nodes.bingoRewardText.text = coinsText(bingoReward);
    this.nodes.capsule.postStateMachineEvent(
      (['LineRewardTransitionStatic', 'BingoRewardStatic', 'CompletedBingo'] as const)[mode],
    );
  }

  async upgradeTopPanelRewardAsync(reward: number, token: CancellationToken) {
    this.capsule_LineRewardStatic();
    await ActionExtensions.startActionAsync(
      this.rootNode,
      ActionExtensions.getAnimateTextLabelDigitActionV3(this.nodes.lineRewardText, reward, 3000),
      token,
    );
    this.capsule_LineRewardTransitionStatic();
  }
}
export class VarnicaAscensionTopPanelUiControl extends AlbumTopPanelUiControl {}
export class VudavEzozodTopPanelUiControl extends AlbumTopPanelUiControl {}
