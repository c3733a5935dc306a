import { ArgumentException, ArgumentNullException } from '#core/errors';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameButtonView } from '../../screen/footer/buttons/GameButtonView';
import { GameControls } from '../../screen/footer/buttons/GameControls';

/** Serves machines that have a spin button in a scene of their own. */
export class SpinButtonViewFactory {
  static createSpinButtonView(container: ContainerNode, gameControls = new GameControls()) {
    return new GameButtonView(this.findSpinButton(container), gameControls);
  }

  static findSpinButton(container: ContainerNode | undefined) {
    if (!container) throw new ArgumentNullException('container');
    const button = container.findByIdAs(ButtonNode, 'spin_button');
    if (!button) throw new ArgumentException("The scene doesn't contain the object with id 'spin_button'");
    return button;
  }
}
