import { PictureInPicture2, Share2 } from 'lucide-react';
import { floatingWindowHost } from '@/data/floatingWindow';
import { type SymbolRef, useIsOpenForTrading } from '@/data/markets';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { FavouriteStar } from '@/views/markets';
import { EditionSwitch } from '../edition/EditionSwitch';
import { SymbolTitle } from './SymbolTitle';

interface KlineNavigationBarProps extends SymbolRef {
  /**
   * Quote coin of the list in which the user found the symbol. The symbol picker starts with the
   * same list.
   */
  readonly quote: string;
  readonly onShare: () => void;
  /**
   * Opens the floating window with this symbol. The button is hidden on devices without floating
   * windows.
   */
  readonly onFloat: () => void;
  /** Symbol in the title. Differs from `symbol` while the user swipes through the names. */
  readonly titleSymbol: string;
  readonly onTitleChange: (symbol: string) => void;
}

export function KlineNavigationBar(props: KlineNavigationBarProps) {
  const { market, symbol, quote, onShare, onFloat, titleSymbol, onTitleChange } = props;
  const t = useText();
  const isOpen = useIsOpenForTrading(market, symbol);
  return (
    <NavigationBar
      title={
        <SymbolTitle market={market} symbol={symbol} quote={quote} onTitleChange={onTitleChange} />
      }
      trailing={
        <div className="flex items-center gap-3 max-[359px]:gap-0.5">
          {isOpen && <EditionSwitch />}
          {isOpen && <FavouriteStar market={market} symbol={titleSymbol} />}
          {isOpen && floatingWindowHost() && (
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
