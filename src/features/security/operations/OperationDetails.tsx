/*
 * Lists what an operation from another device would do, so that the user can judge it before
 * approving. An operation of unknown type gets only a warning, and a red packet only its type and
 * amount. Withdrawals and internal payments share the rows for amount and fee, and differ in how
 * they name the recipient. If `canBeApproved` refuses one of these, a warning follows the rows.
 */
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import {
  canBeApproved,
  isKnownOperation,
  type Operation,
  RED_PACKET,
  WITHDRAWAL,
} from './Operation';

/**
 * Highlights the first and last four characters, which users compare. Displays no character of a
 * shorter address twice.
 */
const Address = ({ children: address }: { readonly children: string }) => (
  <span dir="ltr" className="text-balance break-all">
    <b className="whitespace-nowrap">{address.slice(0, 4)}</b>
    {address.slice(4, -4)}
    <b className="whitespace-nowrap">{address.slice(4).slice(-4)}</b>
  </span>
);

/** Shows what will happen with the user's money if they approve the operation. */
export function OperationDetails({ operation }: { readonly operation: Operation }) {
  const t = useText();
  const { operationType, transferNetwork, linkAddr, paymentAccount, symbol, free } = operation;
  // An amount of "1234.5" in USDT becomes "1,234.5 USDT". Without a symbol, `trim` removes the
  // space that would be left at the end.
  const inCoin = (sum: string) =>
    `${formatDecimal(sum, undefined, { trimZeros: true })} ${symbol ?? ''}`.trim();
  const amount = inCoin(operation.amount);
  const type = t('assets_dwQrOperationType');

  // Has to come first: the code below takes whatever is neither a red packet nor a withdrawal for
  // an internal payment, and would show an unknown type as one.
  if (!isKnownOperation(operation)) {
    return (
      <Card className="space-y-3 p-4">
        <LabelledValue wraps label={type} value={t('security_unknownOperation')} />
        <p className="text-12 text-warning">{t('security_unknownOperationTips')}</p>
      </Card>
    );
  }
  if (operationType === RED_PACKET) {
    return (
      <Card>
        <LabelledValue wraps label={type} value={t('assets_dwQrRedpackIssue')} />
        <LabelledValue label={t('assets_dwQrRedpackAmount')} value={amount} />
      </Card>
    );
  }
  // Only types 0 and 1 get here. A fee of null stays null instead of being formatted, and leads to
  // the warning below the rows. The string "0" is truthy, so a fee of zero is still displayed.
  return (
    <Card>
      {operationType === WITHDRAWAL ? (
        <>
          <LabelledValue wraps label={type} value={t('assets_dwWithdrawOnChain')} />
          <LabelledValue wraps label={t('assets_dwQrTransferNetwork')} value={transferNetwork} />
          <LabelledValue
            wraps
            label={t('assets_dwWithdrawAddress')}
            value={linkAddr && <Address>{linkAddr}</Address>}
          />
        </>
      ) : (
        <>
          <LabelledValue wraps label={type} value={t('assets_dwWithdrawInternalTx')} />
          <LabelledValue wraps label={t('assets_payee')} value={paymentAccount} />
        </>
      )}
      <LabelledValue label={t('assets_dwWithdrawAmount')} value={amount} />
      <LabelledValue label={t('assets_dwFee')} value={free && inCoin(free)} />
      {!canBeApproved(operation) && (
        <p className="pt-2 text-12 text-warning">{t('security_incompleteOperation')}</p>
      )}
    </Card>
  );
}
