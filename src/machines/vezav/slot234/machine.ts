import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import * as kit from '../../kit';
import {
  scatter,
  Slot203Bootstrapper,
  Slot203GoblinsProgressComponent,
  Slot203Module,
  Slot203ScatterLandingAnimator,
  Slot203ScatterLandingAnimatorComponent,
} from '../slot203/machine';

/** Free spins land with the animators of both names. */
const landingAnimators = ['Slot203FreeSpinsLandingAnimatorKey', 'BaseFreeSpinsLandingAnimatorKey'] as const;

export class Slot234Module extends Slot203Module {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    const [own, base] = landingAnimators;
    builder
      .register(kit.ILandingCalculatorFactory, (scope) =>
        scope.create(Slot203ScatterLandingAnimatorComponent, Slot203ScatterLandingAnimator, [0], false, [scatter]),
      )
      .as(kit.ILandingCalculatorFactory, own);
    builder
      .register(kit.ILandingCalculatorFactory, (scope) =>
        scope.create(kit.ConditionalLandingAnimatorComponent, kit.ConditionalLandingAnimator, false, [scatter]),
      )
      .as(kit.ILandingCalculatorFactory, base);
    builder.register(kit.FreeSpinsComponent, (scope) =>
      scope.create(
        kit.LandingFreeSpinLineAnimationComponent,
        landingAnimators.map((name) => scope.resolve(kit.ILandingCalculatorFactory, name)),
      ),
    );
  }
}

/** The scenes are those of machine 203, whose tooltip this machine does without. */
export class Slot234TooltipButtonHider extends kit.SlotComponentBase {
  override initialize() {
    kit.requiredNode(this.machineEnvironment.gameScene, ButtonNode, 'btn_info').visible = false;
  }
}

/** Machine 203 without its goblins. */
export class Slot234Bootstrapper extends Slot203Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .replaceComponent(kit.InfoTooltipComponent, Slot234TooltipButtonHider)
      .removeComponent(Slot203GoblinsProgressComponent)
      .insertAfter(kit.MiniGameAwareSlotStarter, kit.FreeSpinsSceneSwitcher);
  }
}

export const machine: kit.Machine = { module: Slot234Module, bootstrapper: Slot234Bootstrapper };
