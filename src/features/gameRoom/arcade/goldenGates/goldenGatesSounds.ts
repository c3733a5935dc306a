import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ArcadeSoundsControllerBase } from '../ArcadeSoundsControllerBase';
import { goldenGatesSounds } from './GoldenGates.scene';

export enum GoldenGatesSounds {
  RollDie,
  Hop,
  Collect,
  Gate,
  Win,
}

export class GoldenGatesSoundsUiControl extends ui(SceneUiControlBase, goldenGatesSounds) {}

const GoldenGatesSoundsMapping = {
  getSounds: ({ nodes }: GoldenGatesSoundsUiControl) =>
    new Map<GoldenGatesSounds, AbstractNode>([
      [GoldenGatesSounds.RollDie, nodes.rollDie],
      [GoldenGatesSounds.Hop, nodes.hop],
      [GoldenGatesSounds.Collect, nodes.coinsCollected],
      [GoldenGatesSounds.Gate, nodes.gateFanfare],
      [GoldenGatesSounds.Win, nodes.winFanfare],
    ]),
};

/** The sounds of the board. They end with the game. */
export class GoldenGatesLocalSoundsController extends ArcadeSoundsControllerBase<GoldenGatesSounds> {
  loadSounds(sounds: GoldenGatesSoundsUiControl) {
    this.setSounds(GoldenGatesSoundsMapping.getSounds(sounds));
  }
}
/** What is heard over the popups of the game. */
export class GoldenGatesGlobalSoundsController extends GoldenGatesLocalSoundsController {}
