import type { Effect } from '../graphics/effects/Effect';
import { SupplementedAlphaMerge } from '../graphics/effects/SupplementedAlphaMerge';
import { type VideoDescription, VideoFrameFormat } from './VideoDescription';

/** Chooses the effect that turns the frames of a clip into colours. */
export class VideoEffectBinder {
  static defaultBinder = /* @__PURE__ */ new VideoEffectBinder();

  /** The interface of the effect, where the format needs one. */
  videoFormat2EffectType(format: VideoFrameFormat): number | undefined {
    return format === VideoFrameFormat.RgbSeparateAlpha ? SupplementedAlphaMerge.INTERFACE_MASK : undefined;
  }

  setupEffect(effect: Effect, _description: VideoDescription) {
    if (effect instanceof SupplementedAlphaMerge) effect.alphaXCordOffset = 0.5;
  }
}
