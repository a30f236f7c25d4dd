/*
 * Prepares a position for its poster and lets the user choose layout and details around a live
 * preview. `OpenPositionPosterSheet` turns an open position into a fixed `SharedPosition`;
 * `PositionPosterSheet` works with that alone, so it can also take a position that is already
 * formatted. `PosterSheet` supplies the ref and the selected design, and both are passed on to
 * `PositionPoster`. The choice of details is stored on each change, the layout is not.
 */
import { useQuery } from '@tanstack/react-query';
import { RectangleHorizontal, RectangleVertical } from 'lucide-react';
import { useState } from 'react';
import { type FuturesPosition, useMarkPrice, usePositionProfit } from '@/data/futures/account';
import { invitationOverviewQuery } from '@/data/invitations';
import { useSymbol } from '@/data/markets';
import { type RoundingMode, tryParseDecimal } from '@/lib/decimal';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { Icon } from '@/ui-kit/Icon';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { PosterSheet } from '@/views/posters';
import { contractFormatters, signedPercentText } from '../labels/contractFormatters';
import {
  POSTER_LAYOUTS,
  PositionPoster,
  type PosterLayout,
  type SharedPosition,
} from './PositionPoster';
import { posterDesigns } from './posterDesigns';
import {
  isLastResultOption,
  POSTER_OPTIONS,
  type PosterOption,
  storedOptions,
  storeOptions,
  toggleOption,
} from './posterOptions';

interface OpenPositionPosterSheetProps {
  readonly position: FuturesPosition;
  /**
   * Applied to the return only; profit and prices are formatted without it.
   */
  readonly rounding: RoundingMode | undefined;
  readonly onDone: () => void;
}

export function OpenPositionPosterSheet({
  position,
  rounding,
  onDone,
}: OpenPositionPosterSheetProps) {
  const { symbol, orderSide, marginCoin, leverageLevel, openAvgPrice } = position;
  const format = contractFormatters(useSymbol('future', symbol));
  const { profit, returnRate } = usePositionProfit(position);
  const markPrice = useMarkPrice(position);
  // The initialiser runs on the first render only. Profit and mark price go on changing, but the
  // poster keeps the figures from the moment it was opened, and return, profit and price stay
  // consistent with each other.
  const [snapshot] = useState<SharedPosition>(() => ({
    symbol,
    isLong: orderSide === 'BUY',
    leverage: leverageLevel,
    coin: marginCoin,
    isOpen: true,
    roi: signedPercentText(returnRate, rounding),
    profit: format.signedMoney(profit),
    openPrice: format.price(tryParseDecimal(openAvgPrice)),
    price: format.price(markPrice),
  }));
  return <PositionPosterSheet position={snapshot} onDone={onDone} />;
}

interface PositionPosterSheetProps {
  readonly position: SharedPosition;
  readonly onDone: () => void;
}

/**
 * Lets the user adapt the poster of a position, and save or share it. The picture looks exactly
 * like the preview.
 */
export function PositionPosterSheet({ position, onDone }: PositionPosterSheetProps) {
  const t = useText();
  const user = useUser();
  const { data: invitation } = useQuery(invitationOverviewQuery);
  // Taken once, so that the time on the poster and in the file name is the same and doesn't move
  // on with later renders.
  const [time] = useState(Date.now);
  const [layout, setLayout] = useState<PosterLayout>('landscape');
  // Passed as a function, so that the storage is read on the first render only.
  const [options, setOptions] = useState(storedOptions);
  // State and storage receive the same list, so the next poster starts with the details chosen
  // here.
  const toggle = (option: PosterOption) => {
    const next = toggleOption(options, option);
    setOptions(next);
    storeOptions(next);
  };
  // The labels are icons, so each gets a text of its own for screen readers.
  const layouts = (
    <div className="mx-auto mb-3 w-32">
      <TabRow<PosterLayout>
        kind="segmented"
        size="small"
        tabs={[
          {
            value: 'portrait',
            label: <Icon icon={RectangleVertical} size={18} label={t('trade_portrait')} />,
          },
          {
            value: 'landscape',
            label: <Icon icon={RectangleHorizontal} size={18} label={t('trade_landscape')} />,
          },
        ]}
        value={layout}
        onChange={setLayout}
        className=""
      />
    </div>
  );
  // The row of the last remaining result is disabled. With `roi` and `nick` selected, `roi` can't
  // be switched off until `income` is selected too.
  const displayOptions = (
    <>
      <h3 className="font-medium text-14">{t('market_shareDisplayOptions')}</h3>
      <div className="flex flex-wrap gap-x-5">
        {POSTER_OPTIONS.map(({ value, label }) => (
          <CheckRow
            key={value}
            checked={options.includes(value)}
            disabled={isLastResultOption(options, value)}
            onChange={() => toggle(value)}
          >
            {t(label)}
          </CheckRow>
        ))}
      </div>
    </>
  );

  // The preview has the layout's size in CSS pixels, while the picture is wider: portrait is
  // displayed at 270 and saved at 1080, four times as wide. The selectable designs are the keys of
  // `posterDesigns`, so a design added there is offered here without further changes.
  return (
    <PosterSheet
      fileName={`share_position_${time}.png`}
      imageWidth={POSTER_LAYOUTS[layout].pixels}
      designs={Object.keys(posterDesigns)}
      size={POSTER_LAYOUTS[layout]}
      above={layouts}
      options={displayOptions}
      link={invitation?.inviteUrl || user?.inviteUrl || ''}
      shareTexts={{ caption: 'assets_shareOther', failed: 'trade_shareImageFail' }}
      onDone={onDone}
    >
      {(ref, design) => (
        // Rounds the corners of the preview only. The saved picture has square ones.
        <div className="overflow-clip rounded-xl">
          <PositionPoster
            ref={ref}
            position={position}
            options={options}
            layout={layout}
            design={design}
            user={user}
            inviteLink={user?.inviteUrl || invitation?.inviteUrl || ''}
            time={time}
          />
        </div>
      )}
    </PosterSheet>
  );
}
