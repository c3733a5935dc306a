import { Mode } from '#framework/util/Mode';
import type { Showing } from './IViewContext';
import { ViewContextControllerBase } from './ViewContextControllerBase';

/** Shows what must stay above every stage and popup, such as the restart prompt and the developer tools. */
export class AbsoluteTopViewContextController extends ViewContextControllerBase {
  showTopAbsoluteV3Async<T>(...[popup, token, processors]: Showing<T>): Promise<T> {
    return this.showWithCancellation(popup, Mode.AlwaysTopAbsolute, token, processors);
  }
}
