import type { Vector2D } from '../graphics/math/Vector2D';

export enum SoftInputType {
  Default,
  Number,
  EmailAddress,
  Password,
  MultiLine,
}

export enum ActionButtonType {
  Default,
}

export interface ITextCursor {
  readonly cursorPosition: number;
  setCursorPosition(position: number): void;
}

/** What the text that is being edited tells the soft input. */
export class SoftInputData {
  inputType = SoftInputType.Default;
  actionButtonType = ActionButtonType.Default;
  text = '';
  cursorPosition = 0;
  getWorldPosition?: () => Vector2D;

  clone(): SoftInputData {
    return new SoftInputData().copyFrom(this);
  }

  /** The action button is not carried over. */
  copyFrom({ inputType, text, cursorPosition, getWorldPosition }: SoftInputData): this {
    return Object.assign(this, { inputType, text, cursorPosition, getWorldPosition });
  }
}

/** The type of the page's text element. */
export function getInputTypeParamValue(type: SoftInputType): string {
  switch (type) {
    case SoftInputType.Number:
      return 'number';
    case SoftInputType.EmailAddress:
      return 'email';
    case SoftInputType.Password:
      return 'password';
    default:
      return 'text';
  }
}
