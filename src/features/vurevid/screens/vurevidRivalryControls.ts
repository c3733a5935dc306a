import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Animator } from '#engine/scene/actions/Animator';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { showPlace } from '../../common/leaderboard/Leaderboard';
import type { LegionRaceStanding } from '../data/vurevidModels';
import { laneWidth, vurevid2Rivalry, vurevid2StickyPositions } from './VurevidLeaderboards.scene';

const shipWidth = 60;
const sailTime = 1500;

/** Beside the lanes, the coins that the first ranks pay. */
export class Vurevid2StickyPositionsUiControl extends ui(SceneUiControlBase, vurevid2StickyPositions) {
  /** One for each rank: it writes the rank's amount. */
  readonly setters = this.nodes.amounts.map((text) => (amount: number) => {
    text.text = TypeExtensions.toCommaSeparatedString(amount);
  });
}

export class Vurevid2RivalryUiControl extends ui(SceneUiControlBase, vurevid2Rivalry) {
  readonly badgeHolders = this.nodes.badgeHolders;
  private readonly animator = this.owns(new Animator(this.framePulse));

  /** The ship in the lead is nearly through its lane; the others follow by their scores. */
  showTeam(index: number, { name, score, position, isCurrentLegion }: LegionRaceStanding, bestScore: number) {
    const { lanes, teamNames, teamScores, placeText, positionMachine, ships } = this.nodes;
    lanes[index]!.postStateMachineEvent(isCurrentLegion ? 'Own' : 'Rival');
    teamNames[index]!.text = name;
    teamScores[index]!.text = TypeExtensions.toCommaSeparatedString(score);
    showPlace({ placeText: placeText[index]!, positionMachine: positionMachine[index]! }, position);
    const { transformModel } = ships[index]!;
    const end = bestScore ? ((laneWidth - shipWidth) * score) / bestScore : 0;
    this.animator.linearInterpolation(sailTime, transformModel.x, end, (x) => (transformModel.x = x));
  }
}
