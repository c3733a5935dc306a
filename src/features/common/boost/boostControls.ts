import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import * as scenes from './BoostControls.scene';
import { BoostType } from './boostRecords';

const indicator = (scene: typeof scenes.boostIndicatorSmall) =>
  class extends ui(SceneUiControlBase, scene) {
    setMultiplier(multiplier: number) {
      this.nodes.multiplierText.text = `x${multiplier}`;
    }

    setBoostModeState(type: BoostType) {
      this.nodes.boostStates.postStateMachineEvent(type === BoostType.None ? 'None' : 'Boost');
    }
  };
const hook = (scene: typeof scenes.boostHookSmall) =>
  class extends ui(SceneUiControlBase, scene, { clicked: 'hookBtn' }) {
    setMultiplier(multiplier: number) {
      this.nodes.multiplierText.text = `x${multiplier}`;
    }
  };

export class BoostIndicatorSmallUiControl extends indicator(scenes.boostIndicatorSmall) {}
export class BoostIndicatorMiddleUiControl extends indicator(scenes.boostIndicatorMiddle) {}
export class BoostIndicatorBigUiControl extends indicator(scenes.boostIndicatorBig) {}
export class BoostHookSmallUiControl extends hook(scenes.boostHookSmall) {}
export class BoostHookMiddleUiControl extends hook(scenes.boostHookMiddle) {}
export class BoostHookBigUiControl extends hook(scenes.boostHookBig) {}
