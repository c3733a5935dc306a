/** The time of the analytics events: whole seconds since 1970. */
export const unixTimeNow = () => Math.floor(Date.now() / 1000);
