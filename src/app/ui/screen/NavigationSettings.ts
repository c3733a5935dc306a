import { enumTools } from '#core/records/enumTools';

export enum NavigationMode {
  Normal,
}
export const NavigationModeTools = enumTools('NavigationMode', NavigationMode);

export class NavigationSettings {
  constructor(
    private readonly supportsBack: boolean | (() => boolean),
    readonly mode = NavigationMode.Normal,
  ) {}

  /** Whether the back key closes the view. */
  get navigationBackSupport(): boolean {
    return typeof this.supportsBack === 'function' ? this.supportsBack() : this.supportsBack;
  }
}
