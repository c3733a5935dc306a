import { backButtonEvent } from '../../input/KeyEvent';
import { HtmlKeyboard } from '../web/HtmlKeyboard';
import { nativeShell } from './nativeShell';

/** The shell sends its keys as events of a page, but there is no page to keep them from. */
export class NativeKeyboard extends HtmlKeyboard {
  override readonly hardwareKeyboardPresent = false;

  constructor() {
    super();
    nativeShell().setBackButtonCallback?.(() => this.doKeyUp(backButtonEvent()));
  }

  protected override isPasteEvent() {
    return false;
  }

  protected override preventDefaultAndStop() {}
}
