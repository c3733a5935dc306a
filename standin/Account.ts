/** All that the stand-in keeps of one player, as plain data. Tokens are kept only as their hashes. */
export interface Account {
  readonly id: number;
  /** The ways into the account: the name of a `CredentialType`, a colon and a hash. */
  credentials: string[];
  refreshTokens: string[];
  session?: Session;
  /** The sessions that a later sign-in has pushed out. */
  replacedSessions: Session[];
  coins: number;
  experience: number;
  /** The switches that differ for this player, by name. */
  features: Record<string, boolean>;
  state: Record<string, unknown>;
  /** The last requests that must not be booked again, each with its answer. */
  booked: [key: string, answer: unknown][];
  random: number;
  /** How many milliseconds this player's clock is ahead. */
  clockOffset: number;
}

export interface Session {
  readonly id: string;
  readonly token: string;
}

export const startingCoins = 1_000_000;

export const newAccount = (id: number, seed: number): Account => ({
  id,
  credentials: [],
  refreshTokens: [],
  replacedSessions: [],
  coins: startingCoins,
  experience: 0,
  features: {},
  state: {},
  booked: [],
  random: Math.imul(seed, 0x9e3779b9) ^ id,
  clockOffset: 0,
});

/** Where accounts outlive the process. */
export interface AccountStore {
  load(): Account[];
  /** Keeps the accounts that are not given. */
  save(changed: readonly Account[]): void;
}
