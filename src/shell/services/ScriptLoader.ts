/** The application's own files, or a server that nobody on the way can stand in for. */
const trusted = /^(?:public(?:\/[\w-]+)+$|https:\/\/|http:\/\/(?:localhost|127\.0\.0\.1)(?::\d+)?\/)/;

export class ScriptLoader {
  /** Ends with the load event once the script has run. */
  loadSingle(address: string): Promise<Event> {
    return new Promise((resolve, reject) => {
      if (!trusted.test(address)) throw new Error(`Refused to load script ${address}`);
      const script = Object.assign(document.createElement('script'), { type: 'text/javascript', src: address });
      script.onload = resolve;
      script.onerror = () => reject(new Error(`Failed to load script ${address}`));
      document.body.appendChild(script);
    });
  }
}
