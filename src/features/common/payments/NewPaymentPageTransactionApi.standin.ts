import { goodsOfOption, openTransaction, settleTransaction } from '#framework/api/payments/InternalPurchaseApi.standin';
import { answers } from '#standin/answers';
import { NewPaymentPageTransactionApi } from './NewPaymentPageTransactionApi';

export default answers(NewPaymentPageTransactionApi, {
  createTransactionAsync: ({ paymentPageId, optionId }, player) =>
    openTransaction(player, goodsOfOption(player, paymentPageId, optionId), Number(paymentPageId)),
  // No store stands behind the stand-in, so every proof is a good one.
  sendProofAsync: ({ transactionTicket }, player) => settleTransaction(player, transactionTicket),
});
