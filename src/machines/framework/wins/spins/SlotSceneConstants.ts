import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';

export const SlotSceneConstants = {
  /** The win animation of an icon, played again and again until it is stopped. */
  REPEATED_ANIM_NAME: REPEATED_ANIMATION,
} as const;
