/** The common base of the servers' answers. */
export class BaseResponse {}
