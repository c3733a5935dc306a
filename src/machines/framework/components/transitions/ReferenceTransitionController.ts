import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import { TransitionControllerBase } from '../../core/states/transitionControllers';
import type { TransitionIndex } from '../../core/states/TransitionIndex';

/** Gives a second transition the action of another controller. */
export class ReferenceTransitionController extends TransitionControllerBase {
  private readonly index: TransitionIndex;

  constructor(
    private readonly referenceController: TransitionControllerBase,
    index: TransitionIndex,
  ) {
    super();
    this.index = index.clone();
  }

  getTransitionIndex() {
    return this.index.clone();
  }

  buildTransitionAction() {
    return this.referenceController.buildTransitionAction();
  }
}

/** The same for a controller that is found by its class. */
export class ReferenceTransitionController1 extends ReferenceTransitionController {
  constructor(type: Class<TransitionControllerBase, []>, index: TransitionIndex) {
    super(inject(type), index);
  }
}
