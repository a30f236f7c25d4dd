/*
 * Renders a search result of any kind in a common layout. `HitRow` picks the parts by `hit.kind`
 * and passes them to `Row`, either directly or through `EarnRow` and `ActivityRow`, which work out
 * further details first. The keyword only serves to highlight the title. A press reports the whole
 * hit to `onChoose`, and the parent decides what happens next. Symbol rows also follow the live
 * price through `LivePrice`.
 */
import { Megaphone } from 'lucide-react';
import type { ReactNode } from 'react';
import { useTicker } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { localizeDecimalPoint } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { useAppLocale, useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { HighlightedText } from '@/ui-kit/HighlightedText/HighlightedText';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { Picture } from '@/ui-kit/Picture/Picture';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { usePricePrecision } from '@/views/markets';
import { EntryIcon } from '@/views/quickEntries';
import type { ActivityHit, EarnHit, Hit, SymbolHit } from '../SearchResponse';

interface HitRowProps {
  readonly hit: Hit;
  readonly keyword: string;
  readonly onChoose: (hit: Hit) => void;
}

/** A search result, with the details that matter for its kind. */
export function HitRow({ hit, keyword, onChoose }: HitRowProps) {
  const t = useText();
  const choose = () => onChoose(hit);
  const highlight = (text: string) => <HighlightedText text={text} keyword={keyword} />;
  // Each case narrows `hit` to the type of its kind, which gives the branch access to the fields
  // of that kind.
  switch (hit.kind) {
    case 'SPOT':
    case 'FUTURES':
      // The display name may be an empty string, in which case the symbol takes its place. `bdi`
      // isolates the direction of the name from the surrounding text, which matters in
      // right-to-left languages.
      return (
        <Row
          icon={<CoinIcon coin={hit.symbol} source={hit.icon} />}
          title={<bdi>{highlight(hit.display || hit.symbol)}</bdi>}
          note={joinParts(t(hit.kind === 'SPOT' ? 'market_spot' : 'trade_perpetual'), hit.coinName)}
          end={<LivePrice hit={hit} />}
          onClick={choose}
        />
      );
    case 'EARN':
      return <EarnRow hit={hit} title={highlight(hit.coin)} onClick={choose} />;
    case 'FUNCTION':
      return (
        <Row
          icon={<EntryIcon entry={hit.entry} />}
          title={highlight(hit.title)}
          note={hit.subTitle}
          onClick={choose}
        />
      );
    case 'ACTIVITY':
      return <ActivityRow hit={hit} title={highlight(hit.activityName)} onClick={choose} />;
    case 'NOTICE':
      return (
        <Row
          title={highlight(hit.title)}
          note={hit.publishTime === null ? '' : formatDate(hit.publishTime, 'yyyy-MM-dd')}
          onClick={choose}
        />
      );
  }
}

/**
 * Empty parts leave no stray separator: an empty string and "Bitcoin" give just "Bitcoin". If all
 * parts are empty, so is the result, and `Row` then leaves out the note.
 */
const joinParts = (...parts: readonly string[]) => parts.filter(Boolean).join(' · ');

interface RowProps {
  readonly icon?: ReactNode;
  readonly title: ReactNode;
  readonly note: string;
  /** An arrow by default. */
  readonly end?: ReactNode;
  /**
   * Undefined disables the row and dims it. The property isn't optional, so a caller can't disable
   * a row by merely forgetting it.
   */
  readonly onClick: (() => void) | undefined;
}

const Arrow = () => <EndArrow className="text-tertiary" />;

/**
 * The default arrow applies only if `end` is undefined. Null would leave the end of the row empty.
 */
const Row = ({ icon, title, note, end = <Arrow />, onClick }: RowProps) => (
  <PressableSurface
    onClick={onClick}
    disabled={!onClick}
    className={`-outline-offset-2 flex min-h-15 w-full items-center gap-3 px-3 py-2.5 text-start ${onClick ? '' : 'opacity-60'}`}
  >
    {icon}
    <span className="min-w-0 flex-1">
      <span className="wrap-anywhere line-clamp-2 font-medium text-14">{title}</span>
      {note && <span className="mt-0.5 line-clamp-2 text-11 text-tertiary">{note}</span>}
    </span>
    {end}
  </PressableSurface>
);

/** Shows the live price, and until it arrives, the price from the search response. */
function LivePrice({ hit: { market, symbol, price, changeRate } }: { readonly hit: SymbolHit }) {
  // Both values are undefined as long as there is no ticker. Price and change fall back
  // separately, and because of `||`, an empty live value falls back as well. The price from the
  // response can itself be empty, if it wasn't a readable number.
  const close = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  return (
    <span className="flex shrink-0 flex-col items-end gap-0.5">
      <PriceText
        price={close || price}
        decimals={usePricePrecision(market, symbol)}
        className="font-semibold text-14"
      />
      <PriceChangeText rate={change || changeRate} className="text-11" />
    </span>
  );
}

interface SpecialRowProps<T> {
  readonly hit: T;
  readonly title: ReactNode;
  readonly onClick: () => void;
}

/**
 * Text keys by product type. The types are in upper case because `useProductType` trims and
 * capitalizes the label before the lookup: " flexible " finds `FLEXIBLE`. A label that isn't
 * listed here is shown as "--".
 */
const PRODUCT_TYPES: Readonly<Record<string, string>> = {
  FLEXIBLE: 'assets_flexible',
  FIXED: 'assets_locked',
};

/**
 * Returns the type of an earn product, such as "Flexible". In Chinese, adds the word for "earn",
 * because the type alone would be unclear.
 */
function useProductType({ productTypeLabel }: EarnHit): string {
  const t = useText();
  const isChinese = useAppLocale().startsWith('zh');
  const name = PRODUCT_TYPES[productTypeLabel.trim().toUpperCase()];
  if (!name) return '--';
  const [term, product] = [t(name), t('assets_earn')];
  // A term that already contains the word for "earn" is returned unchanged, so the word never
  // appears twice. The two are joined without a space, as is usual in Chinese.
  return isChinese && !term.includes(product) ? term + product : term;
}

function EarnRow({ hit, title, onClick }: SpecialRowProps<EarnHit>) {
  const t = useText();
  const productType = useProductType(hit);
  // The rate may come with or without a percent sign: "3.5%" and "3.5" both become "3.5" before
  // one sign is added. A blank rate is shown as "--", whereas "0" is a non-empty string and
  // becomes "0%".
  const rate = hit.annualRate.trim();
  return (
    <Row
      icon={<CoinIcon coin={hit.coin} source={hit.icon} />}
      title={title}
      note={joinParts(productType, hit.coinName)}
      end={
        <span className="flex shrink-0 flex-col items-end gap-0.5">
          <span className="text-11 text-tertiary">{t('assets_estimatedAnnualizedRate')}</span>
          <span dir="ltr" className="font-semibold text-14 text-(--price-green) tabular-nums">
            {rate ? `${localizeDecimalPoint(rate.replace(/%$/, ''))}%` : '--'}
          </span>
        </span>
      }
      onClick={onClick}
    />
  );
}

const dayOf = (time: number | null) => (time === null ? '' : formatDate(time, 'yyyy-MM-dd'));

/**
 * An activity that has ended gets no `onClick`, which disables its row, and a label in place of
 * the arrow.
 */
function ActivityRow({ hit, title, onClick }: SpecialRowProps<ActivityHit>) {
  const t = useText();
  const { subtitle, startTime, endTime, image } = hit;
  // Without an end time, an activity never counts as ended. The time is compared during rendering,
  // so the row changes with the first render after the end.
  const hasEnded = endTime !== null && endTime < serverNowMs();
  // A missing day drops out together with the dash, so a single known day stands alone.
  const days = [dayOf(startTime), dayOf(endTime)].filter(Boolean).join(' - ');
  // Serves both while the image loads and when there is none, so the icon doesn't change between
  // the two states.
  const placeholder = <Icon icon={Megaphone} size={24} />;
  return (
    <Row
      icon={
        <Picture
          source={image}
          fit="cover"
          size={24}
          loading={placeholder}
          missing={placeholder}
          className="rounded"
        />
      }
      title={title}
      note={joinParts(subtitle, days)}
      end={
        hasEnded ? <span className="text-12 text-tertiary">{t('common_expired')}</span> : undefined
      }
      onClick={hasEnded ? undefined : onClick}
    />
  );
}
