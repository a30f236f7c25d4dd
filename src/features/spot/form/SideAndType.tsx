import { Info } from 'lucide-react';
import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { explainOrderTypes } from '@/views/trade';
import type { SpotOrderFormView } from './useSpotOrderForm';

export interface SpotFormProps {
  readonly form: SpotOrderFormView;
}

/**
 * Choice between buying and selling, and of the order type. Only for the form that serves both
 * sides.
 */
export function SideAndType({ form }: SpotFormProps) {
  const t = useText();
  const { isLimit, setIsLimit } = form;
  return (
    <>
      <SideSwitch form={form} />
      <div className="flex h-7 items-center justify-between">
        <DropdownSelector
          title={t('trade_selectOrderType')}
          options={[t('trade_limitOrder'), t('trade_marketOrder')]}
          selected={isLimit ? 0 : 1}
          onSelect={(index) => setIsLimit(index === 0)}
        />
        <IconButton
          icon={Info}
          size="small"
          label={t('trade_orderInfo')}
          onClick={() => explainOrderTypes(isLimit ? 'limit' : 'market')}
          className="-me-1 text-tertiary"
        />
      </div>
    </>
  );
}

function SideSwitch({ form: { isBuy, setIsBuy } }: SpotFormProps) {
  const t = useText();
  const background = isBuy ? 'bg-rise' : 'translate-x-full bg-fall rtl:-translate-x-full';
  return (
    <div className="relative flex h-9 rounded-[10px] bg-fill font-semibold text-14">
      <span
        className={`absolute inset-y-0 start-0 w-1/2 rounded-[10px] transition duration-220 ease-out ${background}`}
      />
      {[true, false].map((buys) => (
        <PressableSurface
          key={String(buys)}
          aria-pressed={buys === isBuy}
          onClick={() => buys !== isBuy && setIsBuy(buys)}
          className={`touch-target relative flex-1 truncate rounded-[10px] px-1 transition-colors max-[359px]:text-12 ${buys === isBuy ? 'text-white in-data-[vision=cvd]:text-black' : 'text-secondary'}`}
        >
          {t(buys ? 'trade_buy' : 'trade_sell')}
        </PressableSurface>
      ))}
    </div>
  );
}
