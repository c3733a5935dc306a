import { SymbolIconModel } from '../../../framework/reels/icons/SymbolIconModel';

/** The icons of machines whose super symbols fill whole reels. */
export class Slot109IconModel extends SymbolIconModel {}
