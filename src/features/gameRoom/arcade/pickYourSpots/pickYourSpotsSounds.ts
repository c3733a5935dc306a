import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ArcadeSoundsControllerBase } from '../ArcadeSoundsControllerBase';
import { pickYourSpotsSounds } from './PickYourSpots.scene';

export enum PickYourSpotsSoundsEnum {
  Spot,
  Spin,
  SpotWon,
  Respin,
  VoWelcome,
  VoSmallWin,
  VoBigWin,
}
export class PickYourSpotsSoundsUiControl extends ui(SceneUiControlBase, pickYourSpotsSounds) {}

const PickYourSpotsSounds = {
  getSounds: ({ nodes }: PickYourSpotsSoundsUiControl) =>
    new Map<PickYourSpotsSoundsEnum, AbstractNode>([
      [PickYourSpotsSoundsEnum.Spot, nodes.spotClick],
      [PickYourSpotsSoundsEnum.Spin, nodes.spinClick],
      [PickYourSpotsSoundsEnum.SpotWon, nodes.spotWon],
      [PickYourSpotsSoundsEnum.Respin, nodes.respinFanfare],
      [PickYourSpotsSoundsEnum.VoWelcome, nodes.welcomeFanfare],
      [PickYourSpotsSoundsEnum.VoSmallWin, nodes.smallWinFanfare],
      [PickYourSpotsSoundsEnum.VoBigWin, nodes.bigWinFanfare],
    ]),
};
const bigWin = 2;

export class PickYourSpotsSoundsController extends ArcadeSoundsControllerBase<PickYourSpotsSoundsEnum> {
  loadSounds(sounds: PickYourSpotsSoundsUiControl) {
    this.setSounds(PickYourSpotsSounds.getSounds(sounds));
  }

  playEndPopupVoiceOver(finalWinType: number) {
    const { VoBigWin, VoSmallWin } = PickYourSpotsSoundsEnum;
    this.playSound(finalWinType >= bigWin ? VoBigWin : VoSmallWin);
  }
}
