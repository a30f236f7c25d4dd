import { useState } from 'react';
import { currencyCode, currencySign, displayCurrency } from '@/data/assets/display';
import { useFiatRates } from '@/data/markets';
import { pop } from '@/navigation';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';

/** Returns the choice as it is stored. `content` is the code with the sign, such as "USD_$". */
const toCurrencyChoice = (content: string) => ({ id: 0, content, avatar: '' });

/** Lets the user choose the fiat currency in which values are displayed. */
export function CurrencyScreen() {
  const t = useText();
  const [query, setQuery] = useState('');
  const selected = useStoredSetting(displayCurrency);
  const rates = useFiatRates();
  const matches = [...rates.values()]
    .map(({ lang_coin: code, lang_logo: sign }) => `${code}_${sign}`)
    .filter((content) => content.toUpperCase().includes(query.trim().toUpperCase()));
  const choose = (content: string) => {
    if (content !== selected.content) displayCurrency.set(toCurrencyChoice(content));
    pop();
  };
  return (
    <PageFrame
      bar={
        <>
          <NavigationBar title={t('mine_rate')} />
          <div className="px-4 py-2">
            <SearchField value={query} onChange={setQuery} />
          </div>
        </>
      }
    >
      {rates.size === 0 && <RowListSkeleton />}
      {rates.size > 0 && matches.length === 0 && <EmptyState className="py-16" />}
      <ul className="space-y-1 pt-1">
        {matches.map((content) => {
          const currency = toCurrencyChoice(content);
          return (
            <li key={content}>
              <ChoiceButton
                selected={currencyCode(currency) === currencyCode(selected)}
                onClick={() => choose(content)}
                className="flex min-h-12 w-full items-center gap-3 rounded-lg px-3 text-start text-14"
              >
                <span dir="ltr" className="w-10 shrink-0 text-center font-medium">
                  {currencySign(currency)}
                </span>
                {currencyCode(currency)}
              </ChoiceButton>
            </li>
          );
        })}
      </ul>
    </PageFrame>
  );
}
