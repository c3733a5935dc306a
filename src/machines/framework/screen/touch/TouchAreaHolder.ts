import { service } from '#core/di/service';
import type { TouchArea } from './TouchArea';

export interface ITouchAreaProvider {
  touchArea: TouchArea | undefined;
  setArea(area: TouchArea): void;
}
export const ITouchAreaProvider = service<ITouchAreaProvider>('ITouchAreaProvider');

export class TouchAreaHolder implements ITouchAreaProvider {
  touchArea: TouchArea | undefined;

  setArea(area: TouchArea) {
    this.touchArea = area;
  }
}
