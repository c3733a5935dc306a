import { ViewReelsIconsFinder, WinningSpinIconsFinder } from '../../framework/components/substitutes/iconsFinders';
import { ExplodingIconsComponent } from '../common/ExplodingIconsComponent';
import { Slot138SubstituteProgressIconsHolder, Slot138SubstituteWildIconsHolder } from './substituteIconsHolders';

/** Turns the progress icons, which the meter has counted by now, into the icon as which they pay, and opens the wilds of a win. */
export class Slot138SubstituteIconsComponent extends ExplodingIconsComponent {
  protected readonly changes = [
    { finder: new ViewReelsIconsFinder(), holder: new Slot138SubstituteProgressIconsHolder() },
    { finder: new WinningSpinIconsFinder(), holder: new Slot138SubstituteWildIconsHolder() },
  ];
}
