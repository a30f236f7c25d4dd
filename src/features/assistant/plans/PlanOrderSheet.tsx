import { sideOf, useFuturesPositions, useLiveFuturesAccount } from '@/data/futures/account';
import { useText } from '@/texts';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { AgreementFooter } from '../agreement/AgreementFooter';
import { OrderRows } from './OrderRows';
import { type PlanToOrder, usePlanOrder } from './usePlanOrder';

interface PlanOrderSheetProps {
  readonly planToOrder: PlanToOrder;
  readonly onDone: () => void;
}

/** Shows an advised order before it is sent, and how it changes the leverage of its contract. */
export function PlanOrderSheet({ planToOrder, onDone }: PlanOrderSheetProps) {
  const t = useText();
  const { contract, request, config, needsAnotherTap, ...order } = usePlanOrder(
    planToOrder,
    onDone,
  );
  // While the order is being sent, its plan already counts as used, which must not be displayed as
  // a problem.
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

interface LeverageChangeProps
  extends Pick<ReturnType<typeof usePlanOrder>, 'requiredLeverage' | 'config'> {
  readonly symbol: string;
  readonly buys: boolean | undefined;
}

/**
 * Warns that the contract's leverage will change to that of the plan, and that this also changes
 * the leverage of open positions, if there are any.
 */
function LeverageChange({ symbol, buys, requiredLeverage, config }: LeverageChangeProps) {
  const t = useText();
  const positions = useFuturesPositions();
  if (!requiredLeverage || !config) return null;
  const [from, to] = buys
    ? [config.nowLevel, requiredLeverage.long]
    : [config.sellNowLevel, requiredLeverage.short];
  if (from === to) return null;
  // Undefined until the positions have loaded. The warning then assumes that there are some.
  const affectsNoPosition = positions?.every(
    (position) =>
      position.symbol !== symbol || requiredLeverage[sideOf(position)] === position.leverageLevel,
  );
  const text = affectsNoPosition ? 'ai_planLeverageChanges' : 'ai_planLeverageFollows';
  return <TipsBar>{t(text, { symbol, from, to })}</TipsBar>;
}
