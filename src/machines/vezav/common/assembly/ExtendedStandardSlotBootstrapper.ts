import { WatermarkSlotComponent } from '../../../framework/components/watermarks/WatermarkSlotComponent';
import { IconsDrawOrderComponent } from '../../../framework/reels/components/IconsDrawOrderComponent';
import { WelcomeSoundComponent } from '../../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../../framework/wins/sounds/winSounds';
import { WildActivatorComponent } from '../../../framework/wins/wilds/WildActivatorComponent';
import { StandardSlotBootstrapper } from './StandardSlotBootstrapper';

/** The standard list with watermarks, ordered icons and sounds. */
export class ExtendedStandardSlotBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .addComponents(WatermarkSlotComponent, RandomWinSoundComponent, IconsDrawOrderComponent, WelcomeSoundComponent);
  }
}
