import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ArcadeSoundsControllerBase } from '../ArcadeSoundsControllerBase';
import { fiveOakSounds } from './FiveOak.scene';
import { FiveOakPaytableWinType } from './FiveOakApi';

export enum FiveOakSoundsEnum {
  BetChange,
  DiceHoldSound,
  RollDice,
  VoWelcomeSound,
  VoBigWin,
  VoWin,
}

export class FiveOakSoundsUiControl extends ui(SceneUiControlBase, fiveOakSounds) {}

const FiveOakSoundsMapping = {
  getSounds: ({ nodes }: FiveOakSoundsUiControl) =>
    new Map<FiveOakSoundsEnum, AbstractNode>([
      [FiveOakSoundsEnum.BetChange, nodes.betClick],
      [FiveOakSoundsEnum.DiceHoldSound, nodes.holdClick],
      [FiveOakSoundsEnum.RollDice, nodes.rollDice],
      [FiveOakSoundsEnum.VoWelcomeSound, nodes.welcomeFanfare],
      [FiveOakSoundsEnum.VoBigWin, nodes.bigWinFanfare],
      [FiveOakSoundsEnum.VoWin, nodes.winFanfare],
    ]),
};

export class FiveOakSoundsController extends ArcadeSoundsControllerBase<FiveOakSoundsEnum> {
  loadSounds(sounds: FiveOakSoundsUiControl) {
    this.setSounds(FiveOakSoundsMapping.getSounds(sounds));
  }

  playFinalWinVoiceOver(winType: FiveOakPaytableWinType) {
    const { FullHousePrize, PairOrLessPrize } = FiveOakPaytableWinType;
    if (winType <= FullHousePrize) this.playSound(FiveOakSoundsEnum.VoBigWin);
    else if (winType < PairOrLessPrize) this.playSound(FiveOakSoundsEnum.VoWin);
  }
}
