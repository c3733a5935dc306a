/*
 * Ties popup scenes to control classes for controllers to work with. A `ui(...)` call joins a base
 * control with a scene, and some calls add a map from a signal's name to a button node, so that a
 * press on `closeBtn` reaches the listeners of `closeClicked`. A few classes go further and fill
 * texts or expose nodes of their scene.
 */
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { MessagePopup } from '../../common/popups/MessagePopup';
import type { VurevidScoreTrigger } from '../data/vurevidModels';
import {
  vurevid2FinalPopupChest,
  vurevid2FinalPopupRivalry,
  vurevid2FinalRaceResultsPopup,
  vurevid2RaceBonus,
  vurevid2RewardsInboxPopup,
  vurevid2TopRankBonus,
  vurevidFinalBonus,
  vurevidHowToPopup,
  vurevidLegionMissionEndsPopup,
  vurevidMilestoneBonus,
  vurevidMissionStartedPopup,
  vurevidScorePopup,
  vurevidUserMissionEndsPopup,
  vurevidWelcomePopup,
} from './VurevidPopups.scene';

const closes = { closeClicked: 'closeBtn' } as const;
/**
 * A scene used with this map must have both `closeBtn` and `okBtn`; `as const` keeps the node
 * names as literal types instead of plain strings.
 */
const ends = { ...closes, okClicked: 'okBtn' } as const;
const collects = { ...closes, collectClicked: 'collectBtn' } as const;

export class VurevidWelcomePopupUiControl extends ui(PopupV3Layout<boolean>, vurevidWelcomePopup, {
  ...closes,
  joinClicked: 'joinBtn',
}) {}

export class VurevidHowToPopupUiControl extends ui(PopupV3Layout, vurevidHowToPopup, ends) {
  showTriggers(triggers: readonly VurevidScoreTrigger[]) {
    const { names, descriptions, scores } = this.nodes;
    // Row `index` takes its three texts from the trigger at the same place, so the list must not
    // be longer than the scene's rows: the `!` is gone at run time. Rows past the end of a shorter
    // list keep the text they had.
    for (const [index, { triggerName, description, score }] of triggers.entries()) {
      names[index]!.text = triggerName;
      descriptions[index]!.text = description;
      // A score of 0 or less gives an empty text, which also clears what stood there before.
      scores[index]!.text = score > 0 ? `+${TypeExtensions.toCommaSeparatedString(score)}` : '';
    }
  }
}
export class VurevidMissionStartedPopupUiControl extends ui(PopupV3Layout, vurevidMissionStartedPopup, ends) {}
export class VurevidUserMissionEndsPopupUiControl extends ui(MessagePopup, vurevidUserMissionEndsPopup) {}
export class VurevidLegionMissionEndsPopupUiControl extends ui(MessagePopup, vurevidLegionMissionEndsPopup) {}
export class Vurevid2RewardsInboxPopupUiControl extends ui(MessagePopup, vurevid2RewardsInboxPopup) {}

/** What all reward popups of the race have; each has a scene of its own. */
export class VurevidRewardPopupUiControl extends ui(PopupV3Layout<boolean>, vurevidMilestoneBonus, collects) {}
/**
 * No click map is passed, as `closeClicked` and `collectClicked` are inherited from the reward
 * popup.
 */
export class VurevidFinalBonusUiControl extends ui(VurevidRewardPopupUiControl, vurevidFinalBonus) {}
export class Vurevid2RaceBonusUiControl extends ui(VurevidRewardPopupUiControl, vurevid2RaceBonus) {}
export class Vurevid2TopRankBonusUiControl extends ui(VurevidRewardPopupUiControl, vurevid2TopRankBonus) {}

export class Vurevid2FinalRaceResultsPopupUiControl extends ui(PopupV3Layout, vurevid2FinalRaceResultsPopup, ends) {}
/** Its scene depends on whether the player has won a reward. */
export class Vurevid2FinalPopupRivalryUiControl extends ui(SceneUiControlBase, vurevid2FinalPopupRivalry) {
  /**
   * Read while the control is being constructed, so the base constructor must have `nodes` ready
   * by then.
   */
  readonly badgeHolders = this.nodes.badgeHolders;
  readonly chestHolders = this.nodes.chestHolders;
}
export class Vurevid2FinalPopupChestUiControl extends ui(SceneUiControlBase, vurevid2FinalPopupChest) {
  readonly chestHolder = this.nodes.chestAnimationHolder;
}
export class VurevidScorePopupUiControl extends ui(PopupV3Layout, vurevidScorePopup) {}
