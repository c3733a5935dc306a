/** By the id of their mode, by how much free spins multiply the cash icons. */
export const slot307CashFactors = [1, 2, 4, 6, 4] as const;
/** The last mode is that of a full meter. It is played by the average bet. */
export const slot307MeterMode = slot307CashFactors.length - 1;
