import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { DisposableStore } from '#core/DisposableStore';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation } from '#core/tasks/tasks';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { requiredNode } from '../../framework/components/requiredNode';

export const shortened = (amount: number) => TypeExtensions.toShortenedStringFloat(amount, 6);

/** The base of the screens over a `bonusBoard`. */
export abstract class BonusScreen extends SceneUiControlBase {
  setPrize(totalBet: number) {
    this.setText('total_bet', TypeExtensions.toCommaSeparatedString(totalBet));
  }

  setWinText(amount: number) {
    this.setText('win_text', TypeExtensions.toCommaSeparatedString(amount));
  }

  setHint(words: string) {
    this.setText('hint', words);
  }

  playSound(id: string) {
    this.rootNode.findById(id)?.extractSound()?.play();
  }

  /** Resolves to the index of the item that is pressed next. Presses at any other time do nothing. */
  pickAsync(items: readonly ControlNode[], token: CancellationToken) {
    return this.pressAsync(
      items.map((item) => requiredNode(item, ButtonNode, 'btn')),
      token,
    );
  }

  /** Turns a `pickItem` over. */
  showItem(item: ControlNode, state: string, words: string) {
    requiredNode(item, TextRendererNode, 'value').text = words;
    item.postStateMachineEvent(state);
  }

  protected setText(id: string, words: string) {
    requiredNode(this.rootNode, TextRendererNode, id).text = words;
  }

  protected async pressAsync(buttons: readonly ButtonNode[], token: CancellationToken) {
    const pressed = new TaskCompletionSource<number>();
    const listeners = new DisposableStore();
    buttons.forEach(({ clicked }, index) => listeners.add(clicked.add(() => pressed.trySetResult(index), pressed)));
    return await withCancellation(pressed.task, token).finally(() => listeners.dispose());
  }
}
