import { MultiEngineReelEngineComponent } from '../../../framework/reels/components/ReelEngineComponentBase';
import { ReelEngine } from '../../../framework/reels/engine/ReelEngine';

/** The engine of one line or set of reels, on machines that show several side by side. */
export class Slot290ReelEngine extends ReelEngine {}

/** The spare cells above the first lines stay empty until the first spin, as another line's icons may stand there. */
export class Slot290ReelEngineComponent extends MultiEngineReelEngineComponent {
  constructor(fixFirstLineShift = true) {
    super(fixFirstLineShift);
  }

  protected override createReelEngine(engineIndex: number) {
    return this.construct(Slot290ReelEngine, engineIndex).initialize();
  }
}
