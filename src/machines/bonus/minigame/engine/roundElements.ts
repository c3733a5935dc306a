import { ArgumentOutOfRangeException } from '#core/errors';
import { Signal } from '#core/signals/Signal';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { findNodes } from '../execute/findNodes';
import { type ElementDescription, RoundElementType } from './configuration';
import type { SelectionEventArgs } from './messages';

/** The buttons of the items that can be picked. One that is picked takes no press until a message restores it. */
export class ButtonSetComponent {
  readonly pressed = new Signal<[index: number]>();

  /** `buttons` has them by the index of their item. */
  constructor(readonly buttons: ReadonlyMap<number, ButtonNode>) {
    for (const [index, button] of buttons) button.clicked.add(() => this.pressed.emit(index), this);
  }

  apply({ indexes, restoredIndex }: SelectionEventArgs) {
    for (const [index, button] of this.buttons) {
      if (restoredIndex.includes(index)) button.disabled = false;
      else if (indexes.includes(index)) button.disabled = true;
    }
  }
}

export class ShareComponent {
  readonly pressed = new Signal();

  constructor(readonly button: ButtonNode | undefined) {
    button?.clicked.add(() => this.pressed.emit(), this);
  }
}

export class RoundElementFactory {
  constructor(private readonly rootScene: ContainerNode) {}

  create({ type, template, first = 0 }: ElementDescription) {
    const buttons = new Map<number, ButtonNode>();
    for (let index = 0; index < template.count; index++) {
      const [button] = findNodes(this.rootScene, template.value.replaceAll('{0}', `${first + index}`), ButtonNode);
      if (button) buttons.set(first + index, button);
    }
    if (type === RoundElementType.BUTTON_SET) return new ButtonSetComponent(buttons);
    if (type === RoundElementType.SHARE) return new ShareComponent([...buttons.values()][0]);
    throw new ArgumentOutOfRangeException(`A round cannot have an element of the type ${RoundElementType[type]}`);
  }
}
