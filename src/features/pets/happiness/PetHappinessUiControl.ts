import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { turnAboutMiddle } from '../../common/progress/wheel/wheelGeometry';
import { petHappiness, petHappinessTooltip } from './PetHappiness.scene';

const faces = ['Sad', 'Section1', 'Section2', 'Section3', 'Section4'] as const;

export class PetHappinessMeterUiControl extends ui(SceneUiControlBase, petHappiness, { smileClicked: 'smileBtn' }) {
  override initializeComponents() {
    // The bar fills upwards.
    const { bar } = this.nodes;
    turnAboutMiddle(bar);
    bar.transformModel.angle = -90;
    bar.numeric.max = 100;
  }

  setProgress(percent: number) {
    this.nodes.bar.numeric.value = percent;
  }

  /** 0 is a pet without any section. */
  setSmileState(order: number) {
    this.nodes.smileStates.postStateMachineEvent(faces[order] ?? 'Section1');
  }

  setPercentText(percent: number) {
    this.nodes.percentText.text = `${percent}%`;
  }

  /** Ends when the text has gone. */
  async textOn(token: CancellationToken) {
    try {
      await this.percent_TextOn_Async(token);
    } finally {
      if (!this.isDisposed) this.percent_Hide();
    }
  }
}

export class PetHappinessTooltipUiControl extends ui(SceneUiControlBase, petHappinessTooltip) {}
