import { type ReactNode, type Ref, useSyncExternalStore } from 'react';
import { type Listed, useTicker } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { onEverySecond } from '@/platform/ticks';
import type { UserInfo } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';
import { usePricePrecision } from '../symbols/symbolPrices';
import { posterGrounds } from './posterGrounds';

interface PricePosterProps extends Listed {
  readonly design: string;
  /** Who sends it; null for nobody in particular. */
  readonly user: UserInfo | null;
  readonly invitation: Invitation | null;
  /** What is saved as a picture. */
  readonly ref: Ref<HTMLDivElement>;
}

/** A picture to send to friends: dark in both looks of the app. */
export function PricePoster({ market, symbol, design, user, invitation, ref }: PricePosterProps) {
  const t = useText();
  const time = useSyncExternalStore(onEverySecond, () => formatDate(Date.now()));
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const places = usePricePrecision(market, symbol);
  const { light = '', drawing } = posterGrounds[design] ?? {};
  return (
    <div
      ref={ref}
      dir="ltr"
      style={{
        background: `radial-gradient(circle at 75% 65%, ${light}, transparent 65%) #07090d`,
      }}
      className="relative h-120 w-67.5 overflow-clip rounded text-white [--text-color-tertiary:#ffffffb3]"
    >
      <svg
        aria-hidden="true"
        viewBox="0 0 270 480"
        fill="none"
        strokeLinecap="round"
        className="absolute inset-0 size-full"
      >
        {drawing}
      </svg>
      <div className="relative p-3">
        <div className="flex items-center gap-1.5 font-bold text-12">
          <BrandMark size={16} />
          Tembix
          <span className="ms-auto font-normal text-9 tabular-nums">{time}</span>
        </div>
        <p className="mt-1.5 font-medium text-12 opacity-76">Every market, one touch away</p>
        <div className="mt-4 flex items-center gap-2">
          <SymbolIcon market={market} symbol={symbol} size={32} />
          <div className="min-w-0">
            <SymbolName market={market} symbol={symbol} className="text-14" />
            <p className="text-11 opacity-70">
              {t(market === 'spot' ? 'market_spot' : 'market_futures')}
            </p>
          </div>
        </div>
        <p className="mt-4 text-11 opacity-70">{t('market_currentPrice')}</p>
        <p className={`font-bold text-24 tabular-nums ${priceChangeColour(change)}`}>
          {price ? formatDecimal(price, places) : '--'}
        </p>
        <ChangeText rate={change} className="block font-medium text-12" />
      </div>
      {(user || invitation) && <PosterSender user={user} invitation={invitation} />}
    </div>
  );
}

export interface Invitation {
  readonly code: string;
  readonly link: string;
}

interface PosterSenderProps {
  readonly user: UserInfo | null;
  readonly invitation: Invitation | null;
}

/** The foot of a poster: who sends it, and the way to join them. */
function PosterSender({ user, invitation }: PosterSenderProps) {
  const t = useText();
  const name = user?.nickName || user?.userAccount || user?.email;
  return (
    <div className="absolute inset-x-0 bottom-0 flex items-end gap-2 bg-black/50 p-3">
      <div className="min-w-0 flex-1 space-y-2">
        {invitation && (
          <p className="font-medium text-12">
            {t('market_inviteCode')} {invitation.code}
          </p>
        )}
        {user && (
          <p className="flex items-center gap-2 font-bold text-14">
            <Avatar source={user.avatarUrl} name={name} size={24} />
            <span className="truncate">{name}</span>
          </p>
        )}
      </div>
      {invitation?.link && <QrCode text={invitation.link} size={72} />}
    </div>
  );
}

const HEIGHT = 480;
/** Of the screen: the choices for the poster stand below it. */
const MOST = 0.52;

const onResize = (listener: () => void) => {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
};

/** Posters have one size, so that all phones save the same picture. A small screen shows it smaller. */
export function FittedPoster({ children }: { readonly children: ReactNode }) {
  const scale = useSyncExternalStore(onResize, () => Math.min(1, (innerHeight * MOST) / HEIGHT));
  return (
    <div className="flex justify-center" style={{ height: HEIGHT * scale }}>
      <div className="origin-top" style={{ scale }}>
        {children}
      </div>
    </div>
  );
}
