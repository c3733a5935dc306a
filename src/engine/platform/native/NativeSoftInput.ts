import { KeyCode, type KeyEvent } from '../../input/KeyEvent';
import { type EditedField, SoftInput } from '../../input/SoftInput';
import { SoftInputType } from '../../text/softInput';
import type { HtmlKeyboard } from '../web/HtmlKeyboard';
import { nativeShell } from './nativeShell';

/** Shows the shell's own keyboard, whose characters arrive as key events. */
export class NativeSoftInput extends SoftInput {
  constructor(keyboard: Pick<HtmlKeyboard, 'keyDown' | 'keyUp' | 'keyPress'>) {
    super();
    keyboard.keyDown.add(this.onKeyDown, this);
    keyboard.keyPress.add(this.onKeyPress, this);
    keyboard.keyUp.add(this.onKeyUp, this);
  }

  private get isMultiLine() {
    return this.field?.data.inputType === SoftInputType.MultiLine;
  }
  protected override showImpl(field: EditedField) {
    super.showImpl(field);
    nativeShell().showInput(field.data.inputType, (height) => this.onHeightChanged(height));
  }
  protected override hideImpl() {
    super.hideImpl();
    nativeShell().hideInput();
  }

  private onHeightChanged(height: number) {
    if (!this.isOpen) return;
    if (height === 0) this.hide();
    else this.doKeyboardHeightChanged(height);
  }
  private onKeyDown({ keyCode }: KeyEvent) {
    if (keyCode === KeyCode.Backspace) this.deleteBackward();
  }
  private onKeyPress({ character }: KeyEvent) {
    if (character && character >= ' ') this.insertText(character);
    else if ((character === '\n' || character === '\r') && this.isMultiLine) this.insertText('\n');
  }
  private onKeyUp({ keyCode }: KeyEvent) {
    if (keyCode === KeyCode.Enter && !this.isMultiLine) this.hide();
  }
}
