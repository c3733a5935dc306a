import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { SpinResponseFeatureExtensions } from '../../../framework/net/features/SpinResponseFeatureExtensions';
import type { IReelEngine } from '../../../framework/reels/engine/IReelEngine';
import { changeIcons } from '../../../framework/reels/icons/changeIcons';

/** Gives the cells of an answer's dynamic icons what they count as, on the reels and in the answer. Returns them. */
export function settleDynamicIcons(engine: IReelEngine, response: SpinResponse) {
  const icons = SpinResponseFeatureExtensions.getDynamicIconIndexes(response);
  changeIcons(engine, response, icons);
  return icons;
}
