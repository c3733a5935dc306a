import { enumTools } from '#core/records/enumTools';

export enum NavigationMode {
  Normal,
}
export const NavigationModeTools = enumTools('NavigationMode', NavigationMode);

export class NavigationSettings {
  constructor(
    /** Whether the back key closes the view. */
    readonly navigationBackSupport: boolean,
    readonly mode = NavigationMode.Normal,
  ) {}
}
