import type { IPoint } from '../../graphics/math/Vector2D';
import { FormattedTextLine } from '../../text/FormattedTextLine';
import type { AbstractTextRenderer } from '../../text/renderers/AbstractTextRenderer';
import { SoftInputData, SoftInputType } from '../../text/softInput';
import type { AbstractNode } from '../AbstractNode';
import type { PropertyMap } from '../PropertyMap';
import { type AbstractCursor, TextCursor } from './TextCursor';

const BLINK_MILLISECONDS = 500;

/** A node that shows a text. */
export type TextView = AbstractNode & { readonly textRenderer: AbstractTextRenderer };

/** Joins a line that the player edits, the node that shows it and the platform's keyboard. */
export class TextEditing {
  readonly line = FormattedTextLine.create(FormattedTextLine);
  cursor: AbstractCursor = new TextCursor();
  isEditing = false;
  private inputType = SoftInputType.Default;
  private shownBy: TextView | undefined;
  private sinceChange = 0;
  private placedAt: number | undefined;

  /** The keys go to `editor` while the editing lasts. */
  constructor(private readonly editor: AbstractNode) {
    this.line.visualTextChanged.add(this.showText, this);
  }

  get view() {
    return this.shownBy;
  }

  set view(view: TextView | undefined) {
    this.shownBy = view;
    this.showText();
  }

  get softInputType() {
    return this.inputType;
  }

  set softInputType(type: SoftInputType) {
    this.inputType = type;
    this.showText();
  }

  /** The cursor goes to the point of the world that the player has pressed, or else behind the text. */
  begin(pressed?: IPoint) {
    const { platform, input, framePulse } = this.editor.game;
    if (pressed) this.cursor.setCursorPosition(this.findPosition(pressed));
    else if (!this.isEditing) this.cursor.setCursorPosition(this.line.text.length);
    platform.softInput.show(this.describeField(), this.line, this.cursor);
    platform.softInput.hidingKeyboard.add(this.onHidingSoftInput, this);
    framePulse.framePulsate.add(this.moveCursor, this);
    input.keyFocus.focused = this.editor;
    this.isEditing = true;
    this.placedAt = undefined;
  }

  end() {
    if (this.isEditing) this.editor.game.platform.softInput.hide();
  }

  private onHidingSoftInput() {
    const { platform, input, framePulse } = this.editor.game;
    platform.softInput.hidingKeyboard.remove(this.onHidingSoftInput, this);
    framePulse.framePulsate.remove(this.moveCursor, this);
    if (input.keyFocus.focused === this.editor) input.keyFocus.focused = undefined;
    this.cursor.visible = false;
    this.isEditing = false;
  }

  private describeField() {
    const data = new SoftInputData();
    data.inputType = this.inputType;
    data.text = this.line.text;
    data.cursorPosition = this.cursor.cursorPosition;
    data.getWorldPosition = () => (this.shownBy ?? this.editor).getWorldCenterPosition();
    return data;
  }

  private findPosition({ x, y }: IPoint): number {
    const { shownBy, line } = this;
    if (!shownBy) return line.text.length;
    let next = 0;
    const places = [...Array.from(line.text), ''].map(({ length }) => {
      const position = next;
      next += length;
      const place = shownBy.calculateLocalToWorld(shownBy.textRenderer.locate(position));
      return { position, x: place.x, y: place.y };
    });
    const row = places.findLast((place) => place.y <= y)?.y ?? places[0]!.y;
    const distanceOf = (place: IPoint) => (Math.abs(place.y - row) < 1 ? Math.abs(place.x - x) : Infinity);
    return places.reduce((best, place) => (distanceOf(place) <= distanceOf(best) ? place : best)).position;
  }

  private showText() {
    const { text, visualText } = this.line;
    const isSecret = this.inputType === SoftInputType.Password && text !== '';
    if (this.shownBy) this.shownBy.textRenderer.text = isSecret ? '•'.repeat(text.length) : visualText;
    this.placedAt = undefined;
  }

  /** It blinks, but stays lit while the player types. */
  private moveCursor(milliseconds: number) {
    const { cursor, shownBy, line } = this;
    this.sinceChange += milliseconds;
    if (shownBy && this.placedAt !== cursor.cursorPosition) {
      const place = line.isProposing ? line.visualText.length : cursor.cursorPosition;
      cursor.setBaseOffset(shownBy.calculateLocalToWorld(shownBy.textRenderer.locate(place)));
      this.placedAt = cursor.cursorPosition;
      this.sinceChange = 0;
    }
    cursor.visible = this.sinceChange % (2 * BLINK_MILLISECONDS) < BLINK_MILLISECONDS;
  }
}

export function registerEditorProperties(map: PropertyMap) {
  type Editor = { editableText: FormattedTextLine; softInputType: SoftInputType };
  return map
    .registerMember('Text', (node: Editor) => node.editableText, 'text')
    .registerMember('MaxTextLength', (node: Editor) => node.editableText, 'maxLength', 0)
    .registerMember('KeyboardInputType', (node: Editor) => node, 'softInputType', SoftInputType.Default);
}
