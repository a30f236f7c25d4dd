/*
 * Builds the top bar of the chart page from the symbol title and a row of actions. It keeps no
 * state of its own: the parent holds the name in the title and handles sharing and the floating
 * window. Two symbols are in play, `symbol` for the page and `named` for the title, and they can
 * differ.
 */
import { PictureInPicture2, Share2 } from 'lucide-react';
import { windowHolder } from '@/data/floatingWindow';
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
  /** Opens the floating window with this symbol, where there is one. */
  readonly onFloat: () => void;
  /** What the title names. */
  readonly named: string;
  readonly onNamed: (symbol: string) => void;
}

export function KlineBar(props: KlineBarProps) {
  // The star uses `named`, so it marks the symbol that the user reads in the title. The trading
  // check and the title itself get `symbol`.
  const { market, symbol, quote, onShare, onFloat, named, onNamed } = props;
  const t = useText();
  // Hides the edition switch, the star and the floating window button while the symbol isn't open
  // for trading. Sharing remains available.
  const isOpen = useIsOpenForTrading(market, symbol);
  return (
    <NavigationBar
      title={<SymbolTitle market={market} symbol={symbol} quote={quote} onNamed={onNamed} />}
      trailing={
        <div className="flex items-center gap-3 max-[359px]:gap-0.5">
          {isOpen && <EditionSwitch />}
          {isOpen && <FavouriteStar market={market} symbol={named} />}
          {isOpen && windowHolder() && (
            <NavigationBarAction
              icon={PictureInPicture2}
              label={t('kline_floatingWindow')}
              onClick={onFloat}
            />
          )}
          <NavigationBarAction icon={Share2} label={t('market_commonShare')} onClick={onShare} />
        </div>
      }
    />
  );
}
