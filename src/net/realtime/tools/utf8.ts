const encoder = new TextEncoder();
const decoder = new TextDecoder();

export const toUtf8 = (text: string): Uint8Array<ArrayBuffer> => encoder.encode(text);
export const fromUtf8 = (bytes: Uint8Array): string => decoder.decode(bytes);
export const utf8LengthOf = (text: string): number => (/[\u0080-\uffff]/.test(text) ? toUtf8(text) : text).length;
