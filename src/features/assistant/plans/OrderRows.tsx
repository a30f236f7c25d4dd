import type { Contract } from '@/data/futures/account';
import type { FuturesOrderRequest } from '@/data/futures/orders';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { requestTexts } from './planTexts';

interface OrderRowsProps {
  readonly request: FuturesOrderRequest;
  readonly contract: Contract;
}

/** Shows everything that is sent with an order. */
export function OrderRows({ request, contract }: OrderRowsProps) {
  const t = useText();
  const texts = requestTexts(request, contract);
  return (
    <div>
      <LabelledValue label={t('ai_aiReduceDialogSymbol')} value={contract.symbol} />
      <LabelledValue
        label={t('ai_aiReduceDialogDirection')}
        value={t(request.buy ? 'ai_aiReduceDialogLongAction' : 'ai_aiReduceDialogShortAction')}
        valueClassName={request.buy ? 'text-rise' : 'text-fall'}
      />
      <LabelledValue label={t('ai_aiTradingPlanEntryPriceLabel')} value={texts.price} />
      <LabelledValue label={t('ai_aiTradingPlanLeverageLabel')} value={texts.leverage} />
      <LabelledValue label={t('ai_aiSuggestedPositionLabel')} value={texts.position} />
      <LabelledValue
        label={t('ai_aiTradingPlanTakeProfitPriceLabel')}
        value={request.takeProfit ? texts.takeProfit : t('ai_targetNone')}
        valueClassName={request.takeProfit ? 'text-success' : ''}
      />
      <LabelledValue
        label={t('ai_aiTradingPlanStopLossPriceLabel')}
        value={request.stopLoss ? texts.stopLoss : t('ai_targetNone')}
        valueClassName="text-danger"
      />
      {request.stopLoss && (
        <LabelledValue
          label={t('ai_aiTradingPlanMaxLossAmountLabel')}
          value={texts.loss}
          valueClassName="text-danger"
        />
      )}
    </div>
  );
}
