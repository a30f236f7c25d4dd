import { sideOf, useFuturesPositions, useLiveFuturesAccount } from '@/data/futures/account';
import { useText } from '@/texts';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { AgreementFooter } from '../agreement/AgreementFooter';
import { OrderRows } from './OrderRows';
import { type PlanToOrder, usePlanOrder } from './usePlanOrder';

interface PlanOrderSheetProps {
  readonly planned: PlanToOrder;
  readonly onDone: () => void;
}

/** An advised order as it is about to leave, and what it changes besides. */
export function PlanOrderSheet({ planned, onDone }: PlanOrderSheetProps) {
  const t = useText();
  const { contract, request, config, needsAnotherTap, ...order } = usePlanOrder(planned, onDone);
  // What is on its way counts as sent already.
  const problem = order.isBusy ? null : order.problem;
  useLiveFuturesAccount();
  return (
    <div className="space-y-4">
      {request && <OrderRows request={request} contract={contract} />}
      <LeverageChange {...order} symbol={contract.symbol} buys={request?.buy} config={config} />
      <AgreementFooter
        confirmText={t('ai_aiReduceDialogConfirmOrder')}
        isBusy={order.isBusy}
        onConfirm={problem || !config ? undefined : order.confirm}
        onCancel={onDone}
        remark={problem ?? (needsAnotherTap ? t('ai_planLeverageSet') : null)}
      />
    </div>
  );
}

interface LeverageChangeProps extends Pick<ReturnType<typeof usePlanOrder>, 'levels' | 'config'> {
  readonly symbol: string;
  readonly buys: boolean | undefined;
}

/** The plan's leverage becomes that of the contract, and open positions follow. */
function LeverageChange({ symbol, buys, levels, config }: LeverageChangeProps) {
  const t = useText();
  const positions = useFuturesPositions();
  if (!levels || !config) return null;
  const [from, to] = buys ? [config.nowLevel, levels.long] : [config.sellNowLevel, levels.short];
  if (from === to) return null;
  // As long as they aren't known there may be some.
  const isAlone = positions?.every(
    (one) => one.symbol !== symbol || levels[sideOf(one)] === one.leverageLevel,
  );
  const text = isAlone ? 'ai_planLeverageChanges' : 'ai_planLeverageFollows';
  return <TipsBar>{t(text, { symbol, from, to })}</TipsBar>;
}
