import type { IListener } from '#core/bus/handles';
import {
  AverageBetSuperFreeSpinsPopup,
  type FreeSpinsPopupView,
} from '../../../framework/components/freeSpins/freeSpinsViews';
import {
  FreeSpinsEndPopupListener,
  FreeSpinsStartPopupListener,
  JackpotPopupListener,
  LockItLinkStartPopupListener,
  ReSpinsEndPopupListener,
  StartSlotPopupListener,
} from '../../../framework/components/listeners/popupListeners';
import {
  CustomSlotListenersBuilder,
  SlotListenersBuilder,
  ViewSlotListenersBuilder,
} from '../../../framework/components/listeners/SlotListenersBuilder';
import type { PopupViewClass } from '../../../framework/components/popups/FeaturePopupLayout';
import {
  JackpotDoubleWinPopup,
  JackpotMultiplierWinPopup,
} from '../../../framework/components/popups/jackpotMessagePopups';
import { CommonStartSlotPopup, type StartSlotPopup } from '../../../framework/components/popups/startSlot';
import type { ReSpinsStartPopupViewBase } from '../../../framework/components/reSpins/reSpinsViews';
import {
  CommonFreeSpinsStartPopupListener,
  FreeSpinsBackgroundStartPopupListener,
  FreeSpinsModeEndPopupListener,
  JackpotWonPopupListener,
  type LinesPaytablePopup,
  LinesPaytablePopupListener,
  LockItLinkEndPopupListener,
  ReSpinsStartViewPopupListener,
  RespinEventsEndPopupListener,
  SilentFreeSpinsEndPopupListener,
} from './sharedListeners';

// The sets of listeners that several machines may take. Where a set has a view or a listener of the machine's own, its
// constructor takes it, and without it the common one serves.

type ListenerClass = new () => IListener & { dispose(): void };
type FreeSpinsViewClass = PopupViewClass<FreeSpinsPopupView>;

export class LockItLinkListenersBuilder extends SlotListenersBuilder {
  override buildStartReSpinListener() {
    this.add(LockItLinkStartPopupListener);
  }

  override buildEndReSpinListener() {
    this.add(LockItLinkEndPopupListener);
  }
}

export class ReSpinsEventsListenersBuilder extends SlotListenersBuilder {
  constructor(
    private readonly startView?: PopupViewClass<ReSpinsStartPopupViewBase>,
    private readonly endListener: ListenerClass = ReSpinsEndPopupListener,
  ) {
    super();
  }

  override buildStartReSpinListener() {
    this.add(ReSpinsStartViewPopupListener, this.startView);
  }

  override buildEndReSpinListener() {
    this.add(this.endListener);
    this.add(RespinEventsEndPopupListener);
  }
}

export class CustomFreeSpinsEndListenersBuilder extends ViewSlotListenersBuilder {
  constructor(
    startView?: FreeSpinsViewClass,
    private readonly endListener: ListenerClass = FreeSpinsEndPopupListener,
  ) {
    super(startView);
  }

  override buildEndOfFreeSpinListener() {
    this.add(this.endListener);
  }
}

export class StartSlotListenersBuilder extends ViewSlotListenersBuilder {
  constructor(
    freeSpinsView?: FreeSpinsViewClass,
    private readonly startView?: PopupViewClass<StartSlotPopup>,
  ) {
    super(freeSpinsView);
  }

  override buildStartSlotListener() {
    this.add(StartSlotPopupListener, this.startView);
  }
}

export class DoubleJackpotListenersBuilder extends CustomSlotListenersBuilder {
  override buildStartReSpinListener() {}

  override buildCustomListeners() {
    this.add(JackpotPopupListener, JackpotDoubleWinPopup).needSendCloseEvent = false;
  }
}

export class AverageBetFreeSpinsListenersBuilder extends CustomSlotListenersBuilder {
  constructor(private readonly endView?: FreeSpinsViewClass) {
    super();
  }

  override buildStartFreeSpinListener() {
    this.add(FreeSpinsStartPopupListener, AverageBetSuperFreeSpinsPopup);
  }

  override buildEndOfFreeSpinListener() {
    this.add(FreeSpinsEndPopupListener, this.endView);
  }
}

export class StartSlotFreeSpinsEndListenersBuilder extends CustomSlotListenersBuilder {
  constructor(
    private readonly startView?: PopupViewClass<StartSlotPopup>,
    private readonly endListener: ListenerClass = FreeSpinsEndPopupListener,
  ) {
    super();
  }

  override buildStartSlotListener() {
    this.add(StartSlotPopupListener, this.startView);
  }

  override buildStartReSpinListener() {}
  override buildStartFreeSpinListener() {}

  override buildEndOfFreeSpinListener() {
    this.add(this.endListener);
  }
}

export class SharedStartListenersBuilder extends ViewSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(CommonFreeSpinsStartPopupListener);
  }

  override buildStartSlotListener() {
    this.add(StartSlotPopupListener, CommonStartSlotPopup);
  }
}

export class MultiplierJackpotListenersBuilder extends CustomSlotListenersBuilder {
  /** The custom step adds this listener, and two would show two popups. */
  override buildEndReSpinListener() {}

  override buildCustomListeners() {
    this.add(ReSpinsEndPopupListener);
    this.add(JackpotPopupListener, JackpotMultiplierWinPopup).needSendCloseEvent = false;
  }
}

export class JackpotWonListenersBuilder extends CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(CommonFreeSpinsStartPopupListener);
  }

  override buildCustomListeners() {
    this.add(JackpotWonPopupListener).needSendCloseEvent = false;
  }
}

export class FreeSpinsModeListenersBuilder extends SlotListenersBuilder {
  constructor(
    private readonly startListener: ListenerClass = FreeSpinsStartPopupListener,
    private readonly endView?: FreeSpinsViewClass,
  ) {
    super();
  }

  override buildStartFreeSpinListener() {
    this.add(this.startListener);
  }

  override buildEndOfFreeSpinListener() {
    this.add(FreeSpinsModeEndPopupListener, this.endView);
  }

  override buildStartSlotListener() {
    this.add(StartSlotPopupListener, CommonStartSlotPopup);
  }
}

export class SilentFreeSpinsListenersBuilder extends CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(FreeSpinsBackgroundStartPopupListener);
  }

  override buildEndOfFreeSpinListener() {
    this.add(SilentFreeSpinsEndPopupListener);
  }

  override buildPaytableListener() {}
}

export class LinesPaytableListenersBuilder extends CustomSlotListenersBuilder {
  constructor(private readonly paytableView?: PopupViewClass<LinesPaytablePopup>) {
    super();
  }

  override buildStartFreeSpinListener() {
    this.add(FreeSpinsBackgroundStartPopupListener);
  }

  override buildPaytableListener() {
    this.add(LinesPaytablePopupListener, this.paytableView);
  }
}
