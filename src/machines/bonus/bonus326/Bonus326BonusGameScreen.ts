import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay, whenAll } from '#core/tasks/tasks';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { requiredNode } from '../../framework/components/requiredNode';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import { bonus326Scene } from './Bonus326.scene';

type Color = 'blue' | 'purple' | 'green';
const startStates = new Map<number, 'wheel_0' | 'wheel_1' | 'wheel_2'>([
  [0, 'wheel_0'],
  [40, 'wheel_1'],
  [41, 'wheel_2'],
]);
const arrangements: Record<number, { wedges: Color[]; caps: Color[]; panel: [from: Color, to: Color] }> = {
  0: { wedges: ['blue', 'purple', 'green'], caps: ['purple', 'blue', 'green'], panel: ['green', 'blue'] },
  40: { wedges: ['blue', 'purple', 'green'], caps: ['blue', 'purple', 'green'], panel: ['blue', 'purple'] },
  41: { wedges: ['purple', 'green', 'blue'], caps: ['purple', 'green', 'blue'], panel: ['purple', 'green'] },
};
const wedgePrizes = [1, 1, 2, 1, 1, 1, 2, 1];
const wedgeScreens = {
  blue: [2, 0, 0, 1, 2, 0, 1, 1],
  purple: [3, 1, 3, 2, 3, 1, 2, 2],
  green: [4, 2, 0, 3, 4, 2, 3, 3],
};
const panelDelay = 500;

export class Bonus326BonusGameScreen extends ui(WheelBonusScreen, bonus326Scene) {
  setInitialState(bonusId: number) {
    const state = startStates.get(bonusId);
    if (state) this.nodes.start.postStateMachineEvent(state);
    this.screenState_static();
  }

  setWedgeState(wheel: string, item: number, prize: number, screen: number) {
    const itemNode = requiredNode(
      requiredNode(this.rootNode, ContainerNode, `Wheel_${wheel}`),
      ControlNode,
      `Item_${item}`,
    );
    requiredNode(itemNode, ControlNode, `prize_${prize}`).postStateMachineEvent(`screen_${screen}`);
    itemNode.postStateMachineEvent(`prize_${prize}`);
  }

  async swapWheelsAsync(bonusId: number, token: CancellationToken) {
    const { wedges, caps, panel } = arrangements[bonusId]!;
    for (const [place, wheel] of ['a', 'b', 'c'].entries()) {
      const color = wedges[place]!;
      wedgeScreens[color].forEach((screen, item) => this.setWedgeState(wheel, item, wedgePrizes[item]!, screen));
      this.setColor(`frame_${wheel}`, color);
      this.setColor(`cap_${place}`, caps[place]!);
    }
    this.setColor('panelText', panel[0]);
    await whenAll([
      this.screenState_anim_Async(token),
      delay(panelDelay, token).then(() => this.setColor('panelText', panel[1])),
    ]);
  }

  private setColor(id: string, color: Color) {
    requiredNode(this.rootNode, ControlNode, id).postStateMachineEvent(color);
  }
}
