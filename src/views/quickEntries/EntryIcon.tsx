import {
  Bell,
  ChartCandlestick,
  CreditCard,
  Gift,
  HandCoins,
  Info,
  LayoutGrid,
  type LucideIcon,
  MapPin,
  MessageSquare,
  PiggyBank,
  Radio,
  Settings,
  Ticket,
  TrendingUp,
  UserPlus,
  Users,
} from 'lucide-react';
import type { QuickEntry } from '@/data/quickEntries';
import { Icon } from '@/ui-kit/Icon';
import { Picture } from '@/ui-kit/Picture/Picture';
import { useTheme } from '@/ui-kit/theme';
import { ASSET_ACTION_ICONS } from '../assets/assetActionIcons';

/** Icons by a part of the link's URL. The first match counts. */
const OWN_ICONS: readonly (readonly [RegExp, LucideIcon])[] = [
  [/welfarecenter/, Gift],
  [/invite/, UserPlus],
  [/coupon/, Ticket],
  [/main\/spot/, TrendingUp],
  [/main\/futures/, ChartCandlestick],
  [/copy_?trading/, Users],
  [/withdraw/, ASSET_ACTION_ICONS.withdraw],
  [/recharge|deposit/, ASSET_ACTION_ICONS.deposit],
  [/transfer/, ASSET_ACTION_ICONS.transfer],
  [/buycrypto/, ASSET_ACTION_ICONS.buy],
  [/earn/, PiggyBank],
  [/zizav/, CreditCard],
  [/redpack/, HandCoins],
  [/address/, MapPin],
  [/live/, Radio],
  [/feedback/, MessageSquare],
  [/announcement|notice/, Bell],
  [/about/, Info],
  [/settings/, Settings],
];

/**
 * Returns the app's own icon for a known page. Unlike the exchange's image, it's available
 * immediately and takes on the colour of the text around it.
 */
function ownIconOf({ nativeUrl, webUrl, popupKey }: QuickEntry): LucideIcon | undefined {
  if (webUrl.toLowerCase().includes('/benefits')) return Gift;
  const target = `${nativeUrl} ${popupKey}`.toLowerCase();
  return OWN_ICONS.find(([pattern]) => pattern.test(target))?.[1];
}

interface EntryIconProps {
  readonly entry: QuickEntry;
  readonly size?: number;
  /** Prefers the exchange's image to the app's own icon. */
  readonly prefersImage?: boolean;
}

/** Icon of a shortcut, without its title. */
export function EntryIcon({ entry, size = 24, prefersImage = false }: EntryIconProps) {
  const isDark = useTheme().colourScheme === 'dark';
  const icons = isDark ? [entry.darkIcon, entry.lightIcon] : [entry.lightIcon, entry.darkIcon];
  const [source, fallback] = icons.filter(Boolean);
  const ownIcon = ownIconOf(entry);
  const fallbackIcon = <Icon icon={ownIcon ?? LayoutGrid} size={size} />;
  if (!source || (ownIcon && !prefersImage)) return fallbackIcon;
  return (
    <Picture
      source={source}
      fallback={fallback}
      size={size}
      loading={fallbackIcon}
      missing={fallbackIcon}
    />
  );
}
