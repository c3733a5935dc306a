import { enumTools } from '#core/records/enumTools';

/** Walkthroughs of the safe heist. */
export enum ZirirUvireWalkthroughType {
  Map,
}
export const ZirirUvireWalkthroughTypeTools = enumTools('ZirirUvireWalkthroughType', ZirirUvireWalkthroughType);
