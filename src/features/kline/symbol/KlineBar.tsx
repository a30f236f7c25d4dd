import { Share2 } from 'lucide-react';
import { type Listed, useIsOpenForTrading } from '@/data/markets';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { FavouriteStar } from '@/views/markets';
import { EditionSwitch } from '../edition/EditionSwitch';
import { SymbolTitle } from './SymbolTitle';

interface KlineBarProps extends Listed {
  /** Where the symbol was found: there others are looked for too. */
  readonly quote: string;
  readonly onShare: () => void;
  /** What the title names. */
  readonly named: string;
  readonly onNamed: (symbol: string) => void;
}

export function KlineBar({ market, symbol, quote, onShare, named, onNamed }: KlineBarProps) {
  const t = useText();
  const isOpen = useIsOpenForTrading(market, symbol);
  return (
    <NavigationBar
      title={<SymbolTitle market={market} symbol={symbol} quote={quote} onNamed={onNamed} />}
      trailing={
        <>
          {isOpen && <EditionSwitch />}
          {isOpen && <FavouriteStar market={market} symbol={named} />}
          <NavigationBarAction icon={Share2} label={t('market_commonShare')} onClick={onShare} />
        </>
      }
    />
  );
}
