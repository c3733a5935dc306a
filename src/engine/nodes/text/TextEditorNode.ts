import type { IPoint } from '../../graphics/math/Vector2D';
import { KeyEvent } from '../../input/KeyEvent';
import type { SoftInputType } from '../../text/softInput';
import { type AbstractTouchEvent, EndTouchEvent, type Event } from '../events';
import type { PropertyMap } from '../PropertyMap';
import { TouchableNode } from '../TouchableNode';
import type { AbstractCursor } from './TextCursor';
import { registerEditorProperties, TextEditing, type TextView } from './TextEditing';

/** A field in which the player types. While that lasts, `eventOccured` tells of each key; Enter completes the text. */
export class TextEditorNode<S extends string = string> extends TouchableNode<S> {
  private readonly editing = new TextEditing(this);
  readonly editableText = this.editing.line;

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerEditorProperties(map));
  }

  /** The text node that shows what is typed. */
  get view() {
    return this.editing.view;
  }

  set view(view: TextView | undefined) {
    this.editing.view = view;
  }

  get cursor() {
    return this.editing.cursor;
  }

  set cursor(cursor: AbstractCursor) {
    this.editing.cursor = cursor;
  }

  get softInputType() {
    return this.editing.softInputType;
  }

  set softInputType(type: SoftInputType) {
    this.editing.softInputType = type;
  }

  get isEditing() {
    return this.editing.isEditing;
  }

  showSoftInput(pressed?: IPoint) {
    this.editing.begin(pressed);
  }

  hideSoftInput() {
    this.editing.end();
  }

  /** An Enter that is meant for another field must not complete this one. */
  protected override isConcernedBy(event: Event) {
    return (this.isEditing || !(event instanceof KeyEvent)) && super.isConcernedBy(event);
  }

  protected override onTouch(event: AbstractTouchEvent) {
    // Phones open their keyboard only at the end of a touch.
    if (event instanceof EndTouchEvent && this.hitTest(event.location)) this.showSoftInput(event.location);
  }

  protected override onDeinitialize() {
    this.hideSoftInput();
    super.onDeinitialize();
  }
}
