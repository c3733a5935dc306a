import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { VurevidUiConverter } from '../data/VurevidUiConverter';
import {
  vurevid2MainScreen,
  vurevid2RaceMainScreen,
  vurevidMainScreen,
  vurevidProgress,
  vurevidTimer,
} from './VurevidMainScreen.scene';

const clicks = { closeClicked: 'closeBtn', infoClicked: 'infoBtn', howToGetClicked: 'howToGetBtn' } as const;

/** The page of the first generation. */
export class VurevidMainScreenUiControl extends ui(PopupV3Layout, vurevidMainScreen, clicks) {
  readonly introAnimationHasEnded = new Signal();

  async playIntroAsync(token: CancellationToken) {
    await this.introStates_Intro_Async(token);
    this.introAnimationHasEnded.emit();
  }
}
export class Vurevid2MainScreenUiControl extends ui(VurevidMainScreenUiControl, vurevid2MainScreen) {}

export class Vurevid2RaceMainScreenUiControl extends ui(PopupV3Layout, vurevid2RaceMainScreen, {
  ...clicks,
  rewardsBtnClicked: 'rewardsBtn',
  rivalryClicked: 'rivalryBtn',
  myLegionClicked: 'myLegionBtn',
}) {
  readonly introAnimationHasEnded = new Signal();
  readonly leaderBoardHolder = this.nodes.leaderBoardHolder;
  readonly raceHolder = this.nodes.raceHolder;

  showLeaderboardScreen() {
    this.tabStates_Legion();
    this.myLegionBtn_Chosen();
    this.rivalryBtn_Up();
  }

  showRaceScreen() {
    this.tabStates_Race();
    this.rivalryBtn_Chosen();
    this.myLegionBtn_Up();
  }

  showCurrentVurevidRank(rank: number) {
    this.nodes.rankText.text = VurevidUiConverter.intToOrdinal(rank);
    if (rank > 0) this.rankStates_Show();
    else this.rankStates_Hide();
  }

  setVurevidName(name: string) {
    this.nodes.vurevidName.text = name;
  }

  showRewardsContainer() {
    this.rewardsStates_Show();
  }

  hideRewardsContainer() {
    this.rewardsStates_Hide();
  }

  async showMainScreen(token: CancellationToken) {
    await this.introStates_Intro_Async(token);
    this.introAnimationHasEnded.emit();
  }
}

export class VurevidTimerUiControl extends ui(SceneUiControlBase, vurevidTimer) {
  setTimeLeft(left: number) {
    const { hours, minutes, seconds } = timeTexts(left, {});
    this.nodes.timeText.text = `${hours}:${minutes}:${seconds}`;
  }
}

export class VurevidProgressUiControl extends ui(SceneUiControlBase, vurevidProgress) {
  setProgress(score: number, threshold: number) {
    const { scoreText, bar, shareText } = this.nodes;
    scoreText.text = TypeExtensions.toCommaSeparatedString(score);
    bar.numeric.value = threshold ? Math.min(1, score / threshold) : 1;
    const missing = threshold - score;
    shareText.text =
      missing > 0 ? `${missing} more for your share of the treasures` : 'You get a share of each treasure!';
    if (missing > 0) this.shareStates_Missing();
    else this.shareStates_Reached();
  }
}
