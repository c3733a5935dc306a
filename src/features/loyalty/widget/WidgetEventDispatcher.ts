type Listener<E> = (event: E) => void;

export class WidgetEventDispatcher<E extends { readonly type: string }> {
  private readonly listeners = new Map<string, Set<Listener<E>>>();

  addEventListener(type: string, listener: Listener<E> | undefined) {
    if (listener) this.listeners.set(type, (this.listeners.get(type) ?? new Set()).add(listener));
  }

  removeEventListener(type: string, listener: Listener<E>) {
    this.listeners.get(type)?.delete(listener);
  }

  /** Returns false when nobody has ever listened for the event's type. */
  dispatchEvent(event: E | undefined): boolean {
    const listeners = event && this.listeners.get(event.type);
    for (const listener of [...(listeners ?? [])]) listener(event!);
    return !!listeners;
  }
}
