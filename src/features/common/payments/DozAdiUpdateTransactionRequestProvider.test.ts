import { expect, test } from 'vitest';
import { DozAdiUpdateTransactionRequestProvider } from './DozAdiUpdateTransactionRequestProvider';

test('a proof holds its three fields and nothing else, or is not made', () => {
  const provider = new DozAdiUpdateTransactionRequestProvider();
  const proof = { signedData: 'a', signature: 'b', signedRequest: 'c' };
  expect(provider.getUpdateTransactionRequest({ ...proof, amount: 5 })).toEqual(proof);
  expect(() => provider.getUpdateTransactionRequest({ ...proof, signature: null })).toThrow('lacks "signature"');
});
