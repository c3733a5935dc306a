import { FooterWithTotalWinWithoutLines, FooterWithoutLines } from './footers';
import { FreeSpinsFooterController } from './FreeSpinsFooterController';

/**
 * Puts a machine's own footer in charge:
 *
 *     builder.registerType(FooterComponent, Slot134Footer).as(FreeSpinsFooterController);
 */
export class FooterComponent extends FreeSpinsFooterController {}

export class FooterWithoutLinesComponent extends FooterComponent {
  constructor() {
    super(FooterWithoutLines);
  }
}
export class FooterWithTotalWinWithoutLinesComponent extends FooterComponent {
  constructor() {
    super(FooterWithTotalWinWithoutLines);
  }
}
