/** Single bits, so that a filter can name several. */
export enum PrintLevel {
  ASSERT = 1,
  ERROR = 2,
  WARNING = 4,
  INFO = 8,
  LOG = 16,
  DEBUG = 32,
  TRACE = 64,
  ALL = 127,
}
