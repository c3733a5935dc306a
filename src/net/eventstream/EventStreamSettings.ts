export class EventStreamSettings {
  /** Events are written at all. */
  isEnabled = true;
  /** The sampling percents of the configuration apply. */
  isSamplingEnabled = true;
}
