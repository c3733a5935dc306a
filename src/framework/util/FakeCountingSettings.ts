/** Says how a number is shown counting on its own. Its times are milliseconds. */
export class FakeCountingSettings {
  readonly updateInterval = 100;
  readonly totalCountingTime = 90_000;
  readonly fakeCounterFactor = 0.8;
  readonly atStartFakeCountingSpeed = 0.001;
}
export { FakeCountingSettings as IFakeCountingSettings };
