import { onTestFinished } from 'vitest';
import { ExternalApiBase } from './ExternalApiBase';

/** The host has these globals until the test ends. */
export function playHost(globals: object) {
  const former = ExternalApiBase.instance;
  ExternalApiBase.instance = new ExternalApiBase(globals);
  onTestFinished(() => void (ExternalApiBase.instance = former));
}
