export enum TimeOfDay {
  Morning,
  Afternoon,
  Evening,
  Night,
}

const SIXO_CLOCK = 6;
const TWELVEO_CLOCK = 12;
const SEVENTEENO_CLOCK = 17;
const TWENTY_TWOO_CLOCK = 22;

/** Goes by the device's own clock, since it chooses how the player is greeted. */
export function getTimeOfDay(now = new Date()): TimeOfDay {
  const hour = now.getHours();
  if (hour < SIXO_CLOCK || hour >= TWENTY_TWOO_CLOCK) return TimeOfDay.Night;
  if (hour < TWELVEO_CLOCK) return TimeOfDay.Morning;
  return hour < SEVENTEENO_CLOCK ? TimeOfDay.Afternoon : TimeOfDay.Evening;
}
