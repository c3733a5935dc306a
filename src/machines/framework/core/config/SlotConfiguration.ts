import type { Module } from '#core/di/ContainerBuilder';
import { type Class, service } from '#core/di/service';

/** Marks a machine as one that the server configures. Its module is loaded after the machine's own, which it may also be. */
export class SlotConfiguration {
  constructor(
    readonly slotId: number,
    readonly module?: Class<Module, []>,
  ) {}
}
export type ISlotConfiguration = SlotConfiguration;
export const ISlotConfiguration = service<ISlotConfiguration>('ISlotConfiguration');
