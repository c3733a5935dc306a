export class ScriptLoader {
  /** Ends with the load event once the script has run. */
  loadSingle(address: string): Promise<Event> {
    return new Promise((resolve, reject) => {
      const script = Object.assign(document.createElement('script'), { type: 'text/javascript', src: address });
      script.onload = resolve;
      script.onerror = () => reject(new Error(`Failed to load script ${address}`));
      document.body.appendChild(script);
    });
  }
}
