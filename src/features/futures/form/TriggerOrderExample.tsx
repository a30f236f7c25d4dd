/*
 * Draws a made-up BTCUSDT order that has been triggered, using the same title row and labelled
 * values as other views. Everything in it is constant except the translations and the number and
 * date formats, so it needs no props, account or market data. `rows` describes the order and
 * `results` what came of it, separated by a border.
 */
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PositionTitleRow } from '@/views/futures';

const QUANTITY = '0.006';
/**
 * Months count from 0, so this is 4 February 2025, 22:39:04 in the device's time zone.
 */
const TIME = new Date(2025, 1, 4, 22, 39, 4);

/** Example of a triggered trigger order, for the explanation of the order types. */
export function TriggerOrderExample() {
  const t = useText();
  // The `bdi` element keeps the digits in order when the surrounding text runs from right to left.
  const price = (value: string) => <bdi>{formatDecimal(value, 2)}</bdi>;
  // The labels serve as React keys, so they must differ within a list. `colour` is split off below
  // because `LabelledValue` gets it as `valueClassName`.
  const rows = [
    { label: t('trade_financeOrderStatus'), value: t('trade_triggered'), colour: 'text-rise' },
    { label: t('trade_type'), value: t('trade_trigger') },
    { label: `${t('trade_orderQuantity')} (BTC)`, value: QUANTITY },
    {
      label: `${t('trade_triggerPrice')} (USDT)`,
      value: (
        <>
          {t('trade_latestPrice')} ≤ {price('1896')}
        </>
      ),
    },
    { label: `${t('trade_orderPrice')} (USDT)`, value: price('1896.78') },
  ];
  const results = [
    { label: `${t('trade_marketOrderQuantity')} (BTC)`, value: QUANTITY },
    { label: t('trade_entrustTime'), value: formatDate(TIME) },
    { label: t('trade_orderTriggerTime'), value: formatDate(TIME) },
  ];
  return (
    <section className="space-y-3">
      <h3 className="font-medium text-primary">{t('trade_orderDetails')}</h3>
      <Card className="border p-3.5">
        <PositionTitleRow symbol="BTCUSDT" opens buys marginMode="cross" leverage={20} />
        <div className="mt-1 border-b pb-2">
          {rows.map(({ colour, ...row }) => (
            <LabelledValue key={row.label} {...row} valueClassName={colour} />
          ))}
        </div>
        <div className="pt-2">
          {results.map((row) => (
            <LabelledValue key={row.label} {...row} />
          ))}
        </div>
      </Card>
    </section>
  );
}
