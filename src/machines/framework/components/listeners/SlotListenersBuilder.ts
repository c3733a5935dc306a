import type { IListener } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { MachineScope } from '../../core/game/MachineScope';
import type {
  ISlotListenerProvider,
  ISlotListenersBuilder,
  SlotListenerContext,
} from '../../screen/popups/slotListeners';
import type { FreeSpinsPopupView } from '../freeSpins/freeSpinsViews';
import type { PopupViewClass } from '../popups/FeaturePopupLayout';
import {
  FreeSpinsEndDefaultPopupListener,
  FreeSpinsEndPopupListener,
  FreeSpinsStartDefaultPopupListener,
  FreeSpinsStartPopupListener,
  JackpotPopupListener,
  PaytableDefaultPopupListener,
  ReSpinsEndPopupListener,
  ReSpinsStartDefaultPopupListener,
  StartSlotDefaultPopupListener,
} from './popupListeners';
import { SlotListenerContextHolder } from './SlotEventPopupListener';

/**
 * Makes the popup listeners of a machine. A machine's own overrides the steps in which it differs, and leaves a popup
 * out by an empty step. Its module registers it `.as(SlotListenersBuilder)`, with or without the slot's name.
 *
 *     export class Slot141ListenersBuilder extends SlotListenersBuilder {
 *       override buildEndOfFreeSpinListener() { this.add(FreeSpinsEndPopupListener, Slot141FreeSpinsPopup); }
 *     }
 */
export class SlotListenersBuilder implements ISlotListenersBuilder {
  private readonly scope = inject(MachineScope);
  private listeners: IListener[] = [];

  getListeners(): readonly IListener[] {
    return this.listeners;
  }

  /** The footer has its own menu for auto spins. */
  buildAutoSpinListener() {}

  buildStartSlotListener() {
    this.add(StartSlotDefaultPopupListener);
  }

  buildStartFreeSpinListener() {
    this.add(FreeSpinsStartDefaultPopupListener);
  }

  buildEndOfFreeSpinListener() {
    this.add(FreeSpinsEndDefaultPopupListener);
  }

  buildStartReSpinListener() {
    this.add(ReSpinsStartDefaultPopupListener);
  }

  buildEndReSpinListener() {
    this.add(ReSpinsEndPopupListener);
  }

  buildPaytableListener() {
    this.add(PaytableDefaultPopupListener);
  }

  buildCustomListeners() {}

  /** The listeners end with the machine's scope. */
  dispose() {
    this.listeners = [];
  }

  protected add<L extends IListener & { dispose(): void }, A extends unknown[]>(
    type: new (...values: A) => L,
    ...values: A
  ): L {
    const listener = this.scope.owns(this.scope.create(type, ...values));
    this.listeners.push(listener);
    return listener;
  }
}

/** Also shows won jackpots. */
export class CustomSlotListenersBuilder extends SlotListenersBuilder {
  override buildCustomListeners() {
    this.add(JackpotPopupListener);
  }
}

/** Shows both ends of free spins in the given view. */
export class ViewSlotListenersBuilder extends SlotListenersBuilder {
  constructor(protected readonly freeSpinsView?: PopupViewClass<FreeSpinsPopupView>) {
    super();
  }

  override buildStartFreeSpinListener() {
    this.add(FreeSpinsStartPopupListener, this.freeSpinsView);
  }

  override buildEndOfFreeSpinListener() {
    this.add(FreeSpinsEndPopupListener, this.freeSpinsView);
  }
}

/** Serves a machine that shows the popups of its features itself. */
export class PaytableListenersBuilder extends SlotListenersBuilder {
  override buildStartSlotListener() {}
  override buildStartFreeSpinListener() {}
  override buildEndOfFreeSpinListener() {}
  override buildStartReSpinListener() {}
  override buildEndReSpinListener() {}
}

export class SlotListenerProvider implements ISlotListenerProvider {
  private readonly scope = inject(MachineScope);
  private readonly holder = inject(SlotListenerContextHolder);

  getBuilder(context: SlotListenerContext) {
    this.holder.context = context;
    return (
      this.scope.resolveOptional(SlotListenersBuilder, context.slotName) ?? this.scope.resolve(SlotListenersBuilder)
    );
  }

  construct(builder: SlotListenersBuilder) {
    builder.buildAutoSpinListener();
    builder.buildStartSlotListener();
    builder.buildStartFreeSpinListener();
    builder.buildEndOfFreeSpinListener();
    builder.buildStartReSpinListener();
    builder.buildEndReSpinListener();
    builder.buildPaytableListener();
    builder.buildCustomListeners();
  }
}
