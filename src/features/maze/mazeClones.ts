import { type ControlPlace, IUiControlFactory, type UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { PathValue } from '#engine/scene/contract';
import type { FeatureType } from '#framework/enums/FeatureType';
import type { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { createThemedAsync } from '../common/barGames/board/themedControls';
import type { IMazeTutorialParams as TutorialParams } from '../common/IMazeTutorialParams';

// The maze has several looks, the clones. What belongs to the one that is on is injected under these names.

export interface IMazeCloneControlFactory {
  /** The clone's folder of scenes. */
  readonly featureName: string;
  /** `pathValues` fill the braces that follow the folder's in the scene's path. */
  createAndInitializeAsync<C extends UiControlClass>(
    type: C,
    place: ControlPlace,
    ...pathValues: PathValue[]
  ): Promise<InstanceType<C>>;
}
export const IMazeCloneControlFactory = service<IMazeCloneControlFactory>('IMazeCloneControlFactory');

export interface IBoardGameFeatureDescriptor {
  readonly featureType: FeatureType;
  readonly remoteAssetsType: RemoteAssetsType;
}
export const IBoardGameFeatureDescriptor = service<IBoardGameFeatureDescriptor>('IBoardGameFeatureDescriptor');

export const IMazeTutorialParams = service<TutorialParams>('IMazeTutorialParams');

/** What the clone's error popup says. */
export interface IMazeErrorPopupParam {
  readonly feature: string;
}
export const IMazeErrorPopupParam = service<IMazeErrorPopupParam>('IMazeErrorPopupParam');

export abstract class MazeCloneControlFactoryBase implements IMazeCloneControlFactory {
  abstract readonly featureName: string;
  private readonly controlFactory = inject(IUiControlFactory);

  createAndInitializeAsync<C extends UiControlClass>(type: C, place: ControlPlace, ...pathValues: PathValue[]) {
    return createThemedAsync(this.controlFactory, type, place, [this.featureName, ...pathValues]);
  }
}
