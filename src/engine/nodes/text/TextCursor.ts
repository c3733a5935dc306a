import type { IPoint } from '../../graphics/math/Vector2D';
import type { ITextCursor } from '../../text/softInput';
import type { AbstractNode } from '../AbstractNode';

/** The place in a text at which the player types, and the node that marks it. */
export abstract class AbstractCursor<View extends AbstractNode = AbstractNode> implements ITextCursor {
  cursorPosition = 0;
  private shownBy: View | undefined;

  /** The view stays hidden until the editing begins. */
  static create<C extends AbstractCursor>(Cursor: new () => C, view: C['view']): C {
    const cursor = new Cursor();
    cursor.shownBy = view;
    cursor.visible = false;
    return cursor;
  }

  get view(): View | undefined {
    return this.shownBy;
  }

  set visible(isVisible: boolean) {
    if (this.shownBy) this.shownBy.visible = isVisible;
  }

  setCursorPosition(position: number) {
    this.cursorPosition = position;
  }

  /** Moves the view to the top of the line at the cursor, a point of the world. */
  abstract setBaseOffset(offset: IPoint): void;
}

export class TextCursor extends AbstractCursor {
  setBaseOffset(offset: IPoint) {
    if (this.view?.parent) this.view.transformModel.position = this.view.parent.calculateWorldToLocal(offset);
  }
}
