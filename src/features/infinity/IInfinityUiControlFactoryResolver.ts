import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { service } from '#core/di/service';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

export interface IInfinityUiControlFactory {
  createInfinityChallengeTutorialItemAsync(
    pageIndex: number,
    chestIcon: AbstractNode | undefined,
  ): Promise<SceneUiControlBase>;
}

/** Chooses the controls of the challenge's theme. */
export interface IInfinityUiControlFactoryResolver {
  readonly infinityUiControlFactory: IInfinityUiControlFactory;
}
// Unprovided: the infinity challenge is still to come.
export const IInfinityUiControlFactoryResolver = service<IInfinityUiControlFactoryResolver>(
  'IInfinityUiControlFactoryResolver',
);
