/*
 * Shows the medal of the user's VIP level above a card with the futures and spot fee rates, and a
 * link to the screen with the fee rates below it. `OwnLevel` takes the rates out of one `FeeLevel`
 * and hands them to `Rates`, once per market. The rows keep no state, so what they show follows
 * from the props alone.
 */
import { ChevronRight } from 'lucide-react';
import { type FeeLevel, type LevelMarket, vipNumberOf } from '@/data/membership';
import { dispatchDeepLink, popUntilOrPush } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { GlowCard } from '@/ui-kit/GlowCard/GlowCard';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag } from '@/ui-kit/Tag/Tag';
import { VipMedal } from '@/views/membership';
import { tradeLinks } from './LevelDetails';
import { RateCell } from './RateCell';

/** The user's level, and the fee rates that come with it. */
export function OwnLevel({ level }: { readonly level: FeeLevel }) {
  const t = useText();
  // Null means that there is no VIP number to show, and two dashes take the medal's place. The
  // check is against null and not for truthiness, so a number of 0 still gets a medal.
  const number = vipNumberOf(level);
  return (
    <>
      <div className="grid h-48 place-items-center text-32 text-tertiary">
        {number === null ? '--' : <VipMedal level={number} />}
      </div>
      <div className="px-4">
        <GlowCard className="space-y-6 p-4">
          <Rates
            market="futures"
            title={t('mine_userContractRate')}
            hasCurrentTag
            maker={level.currencyFuturesMaker}
            taker={level.currencyFuturesTaker}
          />
          <Rates
            market="spot"
            title={t('mine_personalSpotFeeRate')}
            maker={level.currencySpotMaker}
            taker={level.currencySpotTaker}
          />
        </GlowCard>
        <PressableSurface
          onClick={() => popUntilOrPush('/myFeeRatesScreen')}
          className="mx-auto mt-2 flex min-h-11 items-center gap-1 rounded-lg px-3 text-12 text-secondary"
        >
          {t('mine_personalVipFeeRatio')}
          <Icon icon={ChevronRight} size={16} />
        </PressableSurface>
      </div>
    </>
  );
}

interface RatesProps {
  /**
   * Selects the entry of `tradeLinks` that the button opens. The title isn't derived from it, so
   * callers must pass a title that fits the market.
   */
  readonly market: LevelMarket;
  readonly title: string;
  /** Whether to show the tag "Current" next to the title. */
  readonly hasCurrentTag?: boolean;
  /**
   * Null is passed on as it is: `RateCell` shows it as "-", so the row keeps its two cells.
   */
  readonly maker: string | null;
  readonly taker: string | null;
}

function Rates({ market, title, hasCurrentTag = false, maker, taker }: RatesProps) {
  const t = useText();
  return (
    <section>
      <h2 className="font-medium text-14">
        {title} {hasCurrentTag && <Tag tone="accent">{t('mine_vipCurrent')}</Tag>}
      </h2>
      <div className="mt-2 flex items-center gap-2">
        <RateCell name="Maker" rate={maker} className="flex-1" />
        <RateCell name="Taker" rate={taker} className="flex-1" />
        <Button
          size="small"
          fit="loose"
          label={t('mine_spotTradeType')}
          onClick={() => dispatchDeepLink(tradeLinks[market])}
          className="min-w-17"
        />
      </div>
    </section>
  );
}
