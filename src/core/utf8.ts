// These are created at their first use, because on a phone the classes exist only once the envelope has installed them.
let encoder: TextEncoder | undefined;
let decoder: TextDecoder | undefined;

export const toUtf8 = (text: string): Uint8Array<ArrayBuffer> => (encoder ??= new TextEncoder()).encode(text);
export const fromUtf8 = (bytes: Uint8Array | ArrayBuffer): string => (decoder ??= new TextDecoder()).decode(bytes);
export const utf8LengthOf = (text: string): number => (/[\u0080-\uffff]/.test(text) ? toUtf8(text) : text).length;
