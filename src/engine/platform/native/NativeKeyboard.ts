import { HtmlKeyboard } from '../web/HtmlKeyboard';

/** The shell sends its keys as events of a page, but there is no page to keep them from. */
export class NativeKeyboard extends HtmlKeyboard {
  override readonly hardwareKeyboardPresent = false;

  protected override isPasteEvent() {
    return false;
  }
  protected override preventDefaultAndStop() {}
}
