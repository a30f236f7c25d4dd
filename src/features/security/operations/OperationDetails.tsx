import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { canBeApproved, isKnown, type Operation, RED_PACKET, WITHDRAWAL } from './Operation';

/** Its ends are what people compare. */
const Address = ({ children: address }: { readonly children: string }) => (
  <span dir="ltr" className="text-balance break-all">
    <b className="whitespace-nowrap">{address.slice(0, 4)}</b>
    {address.slice(4, -4)}
    <b className="whitespace-nowrap">{address.slice(4).slice(-4)}</b>
  </span>
);

/** What is about to happen with the user's money. */
export function OperationDetails({ operation }: { readonly operation: Operation }) {
  const t = useText();
  const { operationType, transferNetwork, linkAddr, paymentAccount, symbol, free } = operation;
  const inCoin = (sum: string) =>
    `${formatDecimal(sum, undefined, { trimZeros: true })} ${symbol ?? ''}`.trim();
  const amount = inCoin(operation.amount);
  const type = t('assets_dwQrOperationType');

  if (!isKnown(operation)) {
    return (
      <Card className="space-y-3 p-4">
        <LabelFigure wraps label={type} value={t('security_unknownOperation')} />
        <p className="text-12 text-warning">{t('security_unknownOperationTips')}</p>
      </Card>
    );
  }
  if (operationType === RED_PACKET) {
    return (
      <Card>
        <LabelFigure wraps label={type} value={t('assets_dwQrRedpackIssue')} />
        <LabelFigure label={t('assets_dwQrRedpackAmount')} value={amount} />
      </Card>
    );
  }
  return (
    <Card>
      {operationType === WITHDRAWAL ? (
        <>
          <LabelFigure wraps label={type} value={t('assets_dwWithdrawOnChain')} />
          <LabelFigure wraps label={t('assets_dwQrTransferNetwork')} value={transferNetwork} />
          <LabelFigure
            wraps
            label={t('assets_dwWithdrawAddress')}
            value={linkAddr && <Address>{linkAddr}</Address>}
          />
        </>
      ) : (
        <>
          <LabelFigure wraps label={type} value={t('assets_dwWithdrawInternalTx')} />
          <LabelFigure wraps label={t('assets_payee')} value={paymentAccount} />
        </>
      )}
      <LabelFigure label={t('assets_dwWithdrawAmount')} value={amount} />
      <LabelFigure label={t('assets_dwFee')} value={free && inCoin(free)} />
      {!canBeApproved(operation) && (
        <p className="pt-2 text-12 text-warning">{t('security_incompleteOperation')}</p>
      )}
    </Card>
  );
}
