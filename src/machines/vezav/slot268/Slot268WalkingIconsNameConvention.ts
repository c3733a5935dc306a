import type * as kit from '../../kit';

/** Its states are called alike for all kinds of icons. */
export class Slot268WalkingIconsNameConvention implements kit.IWalkingIconsNameConvention {
  readonly iconsHolderId: string;
  readonly iconSoundId: string;
  readonly iconPattern = 'icon_{0}';
  readonly iconMoveAnimationId = 'move';
  readonly changeAnimationId = 'merge';
  readonly leaveAnimationId = 'leave';
  readonly activeIconStateId = 'static';
  readonly inactiveIconStateId = 'default';
  readonly showIconStateId = 'show';
  readonly hideIconStateId = 'hide';

  constructor(name: string) {
    this.iconsHolderId = `${name}_holder`;
    this.iconSoundId = `${name}_sound`;
  }
}
