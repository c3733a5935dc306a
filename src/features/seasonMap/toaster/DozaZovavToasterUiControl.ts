import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { dozaZovavToaster } from './DozaZovavToaster.scene';

export class DozaZovavToasterUiControl extends ui(SceneUiControlBase, dozaZovavToaster) {
  tell(title: string, message: string) {
    this.nodes.titleText.text = title;
    this.nodes.messageText.text = message;
  }

  /** At 1 a reward was reached; below that the bar shows the way to it. */
  async showAsync(progress: number, token?: CancellationToken) {
    if (progress >= 1) {
      this.contentStates_Reward();
      this.barStates_Hide();
    } else {
      this.contentStates_Progress();
      this.nodes.milestoneProgressBar.numeric.value = progress;
      this.barStates_Show();
    }
    await this.appearStates_Intro_Async(token);
  }
}
