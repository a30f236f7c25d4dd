import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { flag, integer, oneOf, optional, orElse, type Reader, text, textForm } from '@/lib/read';
import { page } from '../PageRow';
import { coinName, handed, neededCoinName } from '../readers';

const kindOfAccount = oneOf(...ACCOUNT_KINDS);
/** Links of the exchange call the futures account "future". */
const accountKind: Reader<AccountKind> = (value) =>
  kindOfAccount(value === 'future' ? 'futures' : value);
const withdrawalKind = oneOf('chain', 'internalTransfer');
const coinFilter = {
  signIn: true,
  takes: { selectCoin: coinName },
  inAddress: true,
  answers: text,
};
/** Then the form must not offer the same once more. */
const mayHaveLeft = oneOf('mayHaveLeft');
/** Whether something was saved. */
const isSaved = flag;
const coinDetails = { signIn: true, needs: { symbol: neededCoinName }, inAddress: true };

/** Deposits, withdrawals, transfers, the address book, buying crypto, records and analysis. */
export const assetPages = {
  '/assetSearch': page({
    signIn: true,
    takes: {
      selectType: optional(oneOf('deposit', 'withdraw', 'transfer', 'addAddress')),
      selectJumpType: optional(oneOf('callBlock')),
    },
    inAddress: true,
    answers: text,
  }),
  '/depositHome': page({ signIn: true, takes: { coin: coinName }, inAddress: true }),
  '/depositTabScreen': page({
    signIn: true,
    takes: {
      coin: coinName,
      /** The `name` of the network. */
      network: optional(text),
      initialType: optional(oneOf('onChain', 'internalTransfer')),
    },
    inAddress: true,
  }),

  '/dwRecordsScreen': page({
    signIn: true,
    takes: {
      type: optional(oneOf('deposit', 'withdraw'), 'deposit'),
      initialIndex: optional(integer, 0),
    },
    inAddress: true,
  }),
  '/dwFilterSearchScreen': page(coinFilter),
  '/dwFuturesFilterSearchScreen': page(coinFilter),
  '/dwRecordDetailScreen': page({ needs: { record: handed('transferRecord') } }),
  '/dwDepositRecordDetailScreen': page({ needs: { record: handed('depositRecord') } }),
  '/dwTransactionHistoryScreen': page({ signIn: true }),

  '/dwWithdrawScreen': page({
    signIn: true,
    takes: {
      type: optional(withdrawalKind),
      coin: coinName,
      scanResultModel: optional(handed('scannedPayee')),
    },
    inAddress: true,
    /** Nothing may be withdrawn now, and the user has heard so. */
    answers: oneOf('locked'),
  }),
  '/dwWithdrawInnerConfirmScreen': page({
    signIn: true,
    needs: { withdrawal: handed('withdrawal') },
    answers: mayHaveLeft,
  }),
  '/dwWithdrawConfirmScreen': page({
    signIn: true,
    needs: { withdrawal: handed('withdrawal') },
    answers: mayHaveLeft,
  }),
  '/dwWithdrawSuccessScreen': page({
    needs: { recordType: oneOf('chain', 'internal'), coin: text, amount: text },
    takes: {
      orderId: optional(textForm),
      status: optional(integer),
      fee: optional(text),
      address: optional(text),
      memo: optional(text),
      toAccount: optional(text),
      toUid: optional(text),
      accountType: optional(text),
      remark: optional(text),
      displayChainName: optional(text),
      createdAtTime: optional(integer),
    },
  }),
  '/dwQrBiometricVerificationScreen': page({
    signIn: true,
    undisturbed: true,
    needs: { verificationModel: handed('qrVerification') },
    takes: { scanQrcodeString: optional(text, '') },
  }),
  '/dwTransferScreen': page({
    signIn: true,
    // A link needn't say more than that.
    takes: {
      fromAccount: orElse(accountKind, 'spot'),
      toAccount: orElse(accountKind, 'futures'),
      coin: coinName,
    },
    inAddress: true,
  }),

  '/dwScanAddressQRCode': page({
    signIn: true,
    transition: 'slideUp',
    undisturbed: true,
    answers: text,
  }),
  '/dwAddressListScreen': page({
    signIn: true,
    takes: { initialIndex: optional(integer, 0) },
    inAddress: true,
  }),
  '/dwAddAddressScreen': page({
    signIn: true,
    takes: { coin: optional(textForm), address: optional(handed('addressBookEntry')) },
    answers: isSaved,
  }),
  '/dwAddInnerAddressScreen': page({
    signIn: true,
    takes: { address: optional(handed('innerAddress')) },
    answers: isSaved,
  }),
  '/dwEditRecentWithdrawScreen': page({
    signIn: true,
    needs: { withdrawal: handed('recentWithdrawal') },
    answers: isSaved,
  }),

  '/buyCryptoScreen': page({
    signIn: true,
    takes: { onDepositSuccess: optional(handed('depositSuccess')) },
  }),
  '/buyCryptoOrderList': page({ signIn: true }),
  '/buyCryptoPayScreen': page({
    signIn: true,
    needs: {
      url: text,
      /** Where the provider leads back to. */
      endsAt: text,
      /** Whose order is paid there. */
      uid: text,
    },
    /** Whether the provider has led back. Of the payment that says nothing. */
    answers: flag,
  }),

  '/assetsTransaction': page({
    signIn: true,
    takes: {
      type: orElse(accountKind, 'spot'),
      /** The one that is listed at first. */
      coin: coinName,
    },
    inAddress: true,
  }),
  '/assetsTransactionDetail': page({
    signIn: true,
    needs: { details: handed('transactionDetails') },
  }),
  '/assetsSpotDetails': page(coinDetails),
  '/assetsFutureDetails': page(coinDetails),
  '/assetTradeSummaryScreen': page({
    signIn: true,
    takes: { type: optional(oneOf('spot', 'futures')) },
    inAddress: true,
  }),
};
