import type { AbstractNode } from '../nodes/AbstractNode';
import { AbstractTouchEvent, type Event, PointerEvent } from '../nodes/events';
import { SceneLayer } from '../nodes/SceneLayer';
import { KeyEvent } from './KeyEvent';

export interface IEventStrategy<E extends Event> {
  /** True when it has dealt with the event. */
  processEvent(root: AbstractNode, sceneLayer: SceneLayer, event: E): boolean;
}

/** Sends events through a scene. Strategies see touches and keys before the tree does, and pointer events after it. */
export class EventRouter {
  touchEventStrategy: IEventStrategy<AbstractTouchEvent> | undefined;
  keyEventStrategy: IEventStrategy<KeyEvent> | undefined;
  pointerEventStrategy: IEventStrategy<PointerEvent> | undefined;
  readonly sceneLayer = new SceneLayer();

  constructor(public root: AbstractNode | undefined) {}

  sendEvent(event: Event) {
    const { root, sceneLayer } = this;
    if (!root?.inUpdateRenderLoop) return;
    if (event instanceof AbstractTouchEvent && this.touchEventStrategy?.processEvent(root, sceneLayer, event)) return;
    if (event instanceof KeyEvent && this.keyEventStrategy?.processEvent(root, sceneLayer, event)) return;
    sceneLayer.sendEvent(root, event);
    if (event instanceof PointerEvent) this.pointerEventStrategy?.processEvent(root, sceneLayer, event);
  }
}
