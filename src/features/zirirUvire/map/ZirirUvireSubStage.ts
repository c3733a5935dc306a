import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import type { ZirirUvireProgressInfo, ZirirUvireScreenResult } from '../data/zirirUvireModels';
import { ZirirUvireMapController } from './ZirirUvireMapController';

/** The map holds the queue of popups while the player robs the safes. */
export class ZirirUvireSubStage extends ControllerHostStage<ZirirUvireProgressInfo, ZirirUvireScreenResult> {
  protected readonly controller = ZirirUvireMapController;
}
