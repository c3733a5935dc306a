import { SECOND } from '#core/dates';
import { delay } from '#core/tasks/tasks';

const patience = 4 * SECOND;

/** For a page that sells something: it opens with its icons, but does not wait for long for those that do not come. */
export const waitForIconsAsync = (showing: Promise<unknown>) => Promise.race([showing, delay(patience)]);
