import { Mode } from '#framework/util/Mode';
import type { Showing } from './IViewContext';
import { ViewContextControllerBase } from './ViewContextControllerBase';

/** For what must stand above everything, whichever stage or popup is open: the restart prompt, developer tools. */
export class AbsoluteTopViewContextController extends ViewContextControllerBase {
  showTopAbsoluteV3Async<T>(...[popup, token, processors]: Showing<T>): Promise<T> {
    return this.showWithCancellation(popup, Mode.AlwaysTopAbsolute, token, processors);
  }
}
