import { CounterPanelComponentBase } from './counterPanels';

/** A counter whose nodes and states are named by the convention that it is made with. */
export class CounterPanelComponent extends CounterPanelComponentBase {}
