import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { flag, integer, oneOf, optional, orElse, type Reader, scalarText, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { coinName, passedObject, requiredCoinName } from '../readers';

const kindOfAccount = oneOf(...ACCOUNT_KINDS);
/** Links from the exchange call the futures account "future". */
const accountKind: Reader<AccountKind> = (value) =>
  kindOfAccount(value === 'future' ? 'futures' : value);
const withdrawalKind = oneOf('chain', 'internalTransfer');
const coinFilter = {
  signIn: true,
  takes: { selectCoin: coinName },
  argumentsInUrl: true,
  returns: text,
};
/** The withdrawal may have been sent, so the form must not offer the same one again. */
const mayHaveBeenSent = oneOf('mayHaveBeenSent');
const isSaved = flag;
const coinDetails = { signIn: true, needs: { symbol: requiredCoinName }, argumentsInUrl: true };

/** Deposits, withdrawals, transfers, the address book, buying crypto, records and analysis. */
export const assetPages = {
  '/assetSearch': page({
    signIn: true,
    takes: {
      selectType: optional(oneOf('deposit', 'withdraw', 'transfer', 'addAddress')),
      /** With `callBlock`, the page returns the coin instead of opening the next page. */
      selectJumpType: optional(oneOf('callBlock')),
    },
    argumentsInUrl: true,
    returns: text,
  }),
  '/depositHome': page({ signIn: true, takes: { coin: coinName }, argumentsInUrl: true }),
  '/depositTabScreen': page({
    signIn: true,
    takes: {
      coin: coinName,
      /** `name` of the network. */
      network: optional(text),
      initialType: optional(oneOf('onChain', 'internalTransfer')),
    },
    argumentsInUrl: true,
  }),

  '/dwRecordsScreen': page({
    signIn: true,
    takes: {
      type: optional(oneOf('deposit', 'withdraw'), 'deposit'),
      initialIndex: optional(integer, 0),
    },
    argumentsInUrl: true,
  }),
  '/dwFilterSearchScreen': page(coinFilter),
  '/dwFuturesFilterSearchScreen': page(coinFilter),
  '/dwRecordDetailScreen': page({ needs: { record: passedObject('transferRecord') } }),
  '/dwDepositRecordDetailScreen': page({ needs: { record: passedObject('depositRecord') } }),
  '/dwTransactionHistoryScreen': page({ signIn: true }),

  '/dwWithdrawScreen': page({
    signIn: true,
    takes: {
      type: optional(withdrawalKind),
      coin: coinName,
      scanResultModel: optional(passedObject('scannedPayee')),
    },
    argumentsInUrl: true,
    /** Withdrawals are locked, and the user has seen the message. */
    returns: oneOf('locked'),
  }),
  '/dwWithdrawInnerConfirmScreen': page({
    signIn: true,
    needs: { withdrawal: passedObject('withdrawal') },
    returns: mayHaveBeenSent,
  }),
  '/dwWithdrawConfirmScreen': page({
    signIn: true,
    needs: { withdrawal: passedObject('withdrawal') },
    returns: mayHaveBeenSent,
  }),
  '/dwWithdrawSuccessScreen': page({
    needs: { recordType: oneOf('chain', 'internal'), coin: text, amount: text },
    takes: {
      orderId: optional(scalarText),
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
    needs: { verificationModel: passedObject('qrVerification') },
    takes: { scanQrcodeString: optional(text, '') },
  }),
  '/dwTransferScreen': page({
    signIn: true,
    // Links may leave out any of these.
    takes: {
      fromAccount: orElse(accountKind, 'spot'),
      toAccount: orElse(accountKind, 'futures'),
      coin: coinName,
    },
    argumentsInUrl: true,
  }),

  '/dwScanAddressQRCode': page({
    signIn: true,
    transition: 'slideUp',
    undisturbed: true,
    returns: text,
  }),
  '/dwAddressListScreen': page({
    signIn: true,
    takes: { initialIndex: optional(integer, 0) },
    argumentsInUrl: true,
  }),
  '/dwAddAddressScreen': page({
    signIn: true,
    takes: { coin: optional(scalarText), address: optional(passedObject('addressBookEntry')) },
    returns: isSaved,
  }),
  '/dwAddInnerAddressScreen': page({
    signIn: true,
    takes: { address: optional(passedObject('savedPayee')) },
    returns: isSaved,
  }),
  '/dwEditRecentWithdrawScreen': page({
    signIn: true,
    needs: { withdrawal: passedObject('recentPayee') },
    returns: isSaved,
  }),

  '/buyCryptoScreen': page({
    signIn: true,
    takes: { onDepositSuccess: optional(passedObject('depositSuccess')) },
  }),
  '/buyCryptoOrderList': page({ signIn: true }),
  '/buyCryptoPayScreen': page({
    signIn: true,
    needs: {
      url: text,
      /** URL to which the payment provider sends the user back. */
      endsAt: text,
      /** User ID of the account that has placed the order. */
      uid: text,
    },
    /**
     * True if the user has come back from the payment provider, or wants to see their orders. This
     * doesn't mean that they have paid.
     */
    returns: flag,
  }),

  '/assetsTransaction': page({
    signIn: true,
    takes: {
      type: orElse(accountKind, 'spot'),
      /** Coin whose records are displayed first. */
      coin: coinName,
    },
    argumentsInUrl: true,
  }),
  '/assetsTransactionDetail': page({
    signIn: true,
    needs: { details: passedObject('transactionDetails') },
  }),
  '/assetsSpotDetails': page(coinDetails),
  '/assetsFutureDetails': page(coinDetails),
  '/assetTradeSummaryScreen': page({
    signIn: true,
    takes: { type: optional(oneOf('spot', 'futures')) },
    argumentsInUrl: true,
  }),
};
