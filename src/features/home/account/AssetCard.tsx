import { Eye, EyeOff } from 'lucide-react';
import { useId } from 'react';
import {
  HIDDEN_AMOUNT,
  toggleAmountsHidden,
  useAmountsHidden,
  useValuation,
} from '@/data/assets/display';
import { loadForSure } from '@/lib/loadForSure';
import { go, mainLocation } from '@/navigation';
import { loadQueries } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { lazyExtra } from '@/ui-kit/lazyExtra';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { chooseDeposit } from '@/views/quickEntries';

const TotalAmount = lazyExtra(
  // Without it his money would be a blank for as long as he stays.
  () =>
    loadForSure(async () => {
      await loadQueries();
      return (await import('./TotalAmount')).TotalAmount;
    }),
  <SkeletonBlock className="h-8 w-44" />,
);

/** All that the user has, and the way to more of it. */
export function AssetCard() {
  const t = useText();
  const isHidden = useAmountsHidden();
  const { currency } = useValuation();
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
      <Button size="medium" fit="loose" label={t('home_deposit')} onClick={() => chooseDeposit()} />
    </section>
  );
}
