/*
 * Shows the total value of the accounts on the home page. The upper row toggles whether amounts
 * are hidden, and the lower row opens the asset page. The number is a component with its own
 * script, so the card can appear with a placeholder while that script loads, and the component is
 * rendered only while amounts are visible.
 */
import { Eye, EyeOff } from 'lucide-react';
import { useId } from 'react';
import {
  HIDDEN_AMOUNT,
  toggleAmountsHidden,
  useAmountsHidden,
  useValuationCurrency,
} from '@/data/assets/display';
import { loadWithRetry } from '@/lib/loadWithRetry';
import { go, mainLocation } from '@/navigation';
import { loadReactQuery } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { lazyComponent } from '@/ui-kit/lazyComponent';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { openDepositMenu } from '@/views/quickEntries';

/**
 * The placeholder has the same size as the one TotalAmount shows while its data loads, so the
 * switch from loading the script to loading the data doesn't move anything.
 */
const TotalAmount = lazyComponent(
  // Retries until the script is loaded. Otherwise the balance would stay blank.
  () =>
    loadWithRetry(async () => {
      // Finishes before the import starts, so TotalAmount can't render earlier. Both steps are
      // inside the retried function, so a failure of either one repeats both.
      await loadReactQuery();
      return (await import('./TotalAmount')).TotalAmount;
    }),
  <SkeletonBlock className="h-8 w-44" />,
);

/** Total value of the user's accounts, with a switch to hide it and a button to deposit. */
export function AssetCard() {
  const t = useText();
  const isHidden = useAmountsHidden();
  const { currency } = useValuationCurrency();
  // Prefix for the ids of the label and the amount. The lower button is named by both, so a screen
  // reader reads the title and currency before the amount. A fixed prefix would clash if two cards
  // were on a page.
  const id = useId();
  return (
    <section className="flex items-end gap-3 px-4">
      <div className="min-w-0 flex-1">
        <PressableSurface
          role="switch"
          aria-checked={!isHidden}
          onClick={toggleAmountsHidden}
          className="touch-target flex max-w-full items-center gap-2 rounded text-14 text-secondary"
        >
          <span id={`${id}-label`} className="truncate">
            {t('home_totalValuation')} · {currency}
          </span>
          <Icon icon={isHidden ? EyeOff : Eye} size={16} />
        </PressableSurface>
        <PressableSurface
          aria-labelledby={`${id}-label ${id}-amount`}
          onClick={() => go(mainLocation('asset'))}
          className="mt-2 flex h-11 w-full items-center rounded text-start font-semibold text-32"
        >
          <span id={`${id}-amount`} className="flex min-w-0 max-w-full">
            {isHidden ? HIDDEN_AMOUNT : <TotalAmount />}
          </span>
        </PressableSurface>
      </div>
      <Button
        size="medium"
        fit="loose"
        label={t('home_deposit')}
        onClick={() => openDepositMenu()}
      />
    </section>
  );
}
