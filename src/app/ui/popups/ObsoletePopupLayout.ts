import type { ILobbyCenterSupport, IObsoletePopupBehaviorSupport } from '../behaviors/behaviorSupports';
import { PopupLayoutBase } from './PopupLayoutBase';

/**
 * Serves the older popups, whose scenes are drawn around their own origin.
 * @deprecated Use PopupV3Layout instead
 */
export abstract class ObsoletePopupLayout<T = void>
  extends PopupLayoutBase<T>
  implements IObsoletePopupBehaviorSupport, ILobbyCenterSupport
{
  readonly supportsObsoletePopupBehavior = true;
  readonly supportsLobbyCenter = true;
}
