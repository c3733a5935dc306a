import type { ControlPlace, IUiControlFactory, UiControlClass } from '#app/ui/controls/IUiControlFactory';
import type { PathValue } from '#engine/scene/contract';
import type { Game } from '#engine/scene/Game';

/** Creates a control whose scene stands in a theme's folder. The values fill the braces of its path. */
export function createThemedAsync<C extends UiControlClass>(
  controls: IUiControlFactory,
  type: C,
  place: ControlPlace,
  pathValues: readonly PathValue[],
): Promise<InstanceType<C>> {
  const factory = controls as unknown as {
    createAndInitializeAsync(type: C, place: ControlPlace): Promise<InstanceType<C>>;
  };
  return factory.createAndInitializeAsync(type, { ...place, pathValues });
}

/** Downloads what a board shows at once, so that it comes together with the board's script. */
export function fetchBoardArt({ contentManagerResolver: content }: Game, theme: string, folders: readonly string[]) {
  content.fetchAhead([...folders.map((name) => `${theme}/${name}`), 'UnifiedBenefitIcons/CommonIconsStandard']);
}
