/** What the artists of a scene have called the nodes and states of a counter. */
export interface ICounterPanelNameConvention {
  readonly panelName: string;
  readonly counterTextName: string;
  readonly panelShowState: string;
  readonly panelHideState: string;
}

export interface IRespinCounterNameConvention extends ICounterPanelNameConvention {
  /** Shows the panel when the machine opens in the middle of re-spins. */
  readonly panelRecoveryState: string;
  readonly panelCompletedState: string;
  readonly panelUpdateState: string;
  readonly panelUpdateSoundName: string;
}

export class ReSpinPanelConfig implements IRespinCounterNameConvention {
  panelName = 'respin_panel';
  counterTextName = 'respin_txt';
  panelShowState = 'respin';
  panelHideState = 'default';
  panelRecoveryState = 'respin_recovery';
  panelCompletedState = 'completed';
  panelUpdateState = 'respin_update';
  panelUpdateSoundName = 'respin_box_text_change';
}

export class StaticRespinPanelConfig extends ReSpinPanelConfig {
  override panelShowState = 'static';
  override panelHideState = 'hide';
  override panelUpdateState = 'spend';
}

export class SpendRespinPanelConfig extends StaticRespinPanelConfig {
  override panelHideState = 'default';
  override panelRecoveryState = 'spend';
}

export class ShowCounterPanelConfig implements ICounterPanelNameConvention {
  panelName = 'respin_panel';
  counterTextName = 'respin_txt';
  panelShowState = 'show';
  panelHideState = 'default';
}

export class AnimatedCounterPanelConfig implements ICounterPanelNameConvention {
  panelName = 'respin_panel';
  counterTextName = 'respins_counter';
  panelShowState = 'show_anim';
  panelHideState = 'hide_anim';
}
