/*
 * Shows the fixed properties of one futures contract and, if there are several, its margin tiers.
 * The contract comes from the symbol table once the user has picked a symbol, otherwise from the
 * trade page. The tiers are derived from a ladder that is loaded separately, so the first card can
 * appear before they do. Picking a symbol here changes local state and leaves the traded contract
 * alone.
 */
import { useState } from 'react';
import { tiersOf, useContractLadder, useTradedContract } from '@/data/futures/account';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { DropdownTitleButton } from '@/ui-kit/DropdownTitleButton/DropdownTitleButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { percentText } from '@/views/futures';
import { chooseSymbol } from '@/views/markets';

/** Details such as tick size and margin tiers, by default for the contract on the trade page. */
export function ContractScreen() {
  const t = useText();
  const traded = useTradedContract();
  const [selectedSymbol, setSelectedSymbol] = useState('');
  // Falls back to the traded contract until a symbol is chosen, and also when the chosen one is
  // not found.
  const contract = useSymbol('future', selectedSymbol) ?? traded;
  const choose = async (currentSymbol: string) => {
    const selected = await chooseSymbol({
      market: 'future',
      symbol: currentSymbol,
      onlyThisMarket: true,
    });
    if (selected) setSelectedSymbol(selected.symbol);
  };
  const ladder = useContractLadder(contract);
  const tiers = ladder ? tiersOf(ladder) : [];
  // The empty object lets the page render without a contract: all these values are then undefined
  // and their rows have nothing to show.
  const { symbol, base, quote, multiplier, depthSteps, pricePrecision } = contract ?? {};
  // A precision of 2 becomes "1e-2", a hundredth. The test is for undefined because 0 is a valid
  // precision and gives a step of 1. Without a precision, the first depth step is used.
  const tickSize = pricePrecision === undefined ? depthSteps?.[0] : `1e-${pricePrecision}`;
  // Yields no text when the value is missing, which avoids a row with just a coin name.
  const amount = (value: string | undefined, coin: string | undefined) =>
    value && `${formatDecimal(value, undefined)} ${coin}`;
  const title = symbol && <DropdownTitleButton title={symbol} onClick={() => choose(symbol)} />;
  return (
    <PageFrame
      bar={<NavigationBar title={title || t('trade_contractDetails')} />}
      onRefresh={useReloadVisibleData()}
    >
      <Card className="my-4 px-4 py-3">
        <LabelledValue label={t('trade_contractInfoContractCode')} value={symbol} />
        <LabelledValue label={t('trade_contractInfoDeliveryDate')} value={t('trade_perpetual')} />
        <LabelledValue
          label={t('trade_contractInfoUnderlyingAsset')}
          value={symbol && t('trade_index', { symbol })}
        />
        <LabelledValue label={t('trade_contractInfoMarginCurrency')} value={quote} />
        <LabelledValue label={t('trade_futureValue')} value={amount(multiplier, base)} />
        <LabelledValue
          label={t('trade_contractInfoTickSize')}
          value={amount(tickSize && tryParseDecimal(tickSize)?.toString(), quote)}
        />
        <LabelledValue
          label={t('trade_contractInfoMinMaintenanceMarginRate')}
          value={percentText(tiers[0]?.keepRate ?? null)}
        />
      </Card>
      {tiers.length > 1 && (
        <TitledSection title={t('trade_contractInfoTiers')}>
          <Card className="px-4 py-3">
            {tiers.map(({ maxValue, keepRate }, index) => {
              // A tier without an upper limit is described by the limit of the tier before it. If
              // the tiers end at 50000 and then at nothing, the last one reads as more than 50000.
              // This relies on the tiers being in ascending order.
              const bound = maxValue ?? tiers[index - 1]?.maxValue ?? 0;
              const range = `${maxValue ? '≤' : '>'} ${formatDecimal(bound, 0)} ${quote}`;
              return (
                <LabelledValue
                  key={range}
                  label={<bdi dir="ltr">{range}</bdi>}
                  value={percentText(keepRate)}
                />
              );
            })}
          </Card>
        </TitledSection>
      )}
    </PageFrame>
  );
}
