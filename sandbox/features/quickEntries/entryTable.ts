import type { IconName } from '../../http/drawIcon';
import type { ServerText } from '../../http/inLanguage';

interface EntryCategory {
  readonly id: number;
  readonly name: ServerText;
}

export interface QuickEntry {
  readonly id: number;
  readonly name: ServerText;
  readonly category: EntryCategory;
  /** Link into the app, or key of the menu that it opens. */
  readonly target: string;
  readonly icon: IconName;
}

const category = (id: number, en: string, zh: string): EntryCategory => ({ id, name: { en, zh } });

const benefits = category(1, 'Benefits', '福利');
const trading = category(2, 'Trading', '交易');
const assets = category(3, 'Assets', '资产');
const tools = category(4, 'Tools', '工具');
const other = category(5, 'Other', '其他');

const entry = (
  id: number,
  [en, zh]: readonly [string, string],
  entryCategory: EntryCategory,
  target: string,
  icon: QuickEntry['icon'],
): QuickEntry => ({ id, name: { en, zh }, category: entryCategory, target, icon });

export const DEPOSIT_MENU = 'deposit_method_menu';
export const WITHDRAWAL_MENU = 'withdraw_method_menu';

/** All shortcuts. Each category shows its shortcuts in this order. */
export const QUICK_ENTRIES: readonly QuickEntry[] = [
  entry(1, ['Benefits Center', '福利中心'], benefits, 'tembix://welfareCenter', 'Gift'),
  entry(2, ['Invite Friends', '邀请好友'], benefits, 'tembix://invite', 'UserPlus'),
  entry(3, ['Voucher Center', '卡券中心'], benefits, 'tembix://coupon', 'Ticket'),
  entry(21, ['Red Packets', '红包'], benefits, 'tembix://redpack_center', 'HandCoins'),
  entry(4, ['Spot', '现货'], trading, 'tembix://main/spot', 'TrendingUp'),
  entry(5, ['Futures', '合约'], trading, 'tembix://main/futures', 'ChartCandlestick'),
  entry(6, ['Copy Trading', '跟单'], trading, 'tembix://futuresCopyTrading', 'Users'),
  entry(7, ['Withdraw', '提现'], assets, WITHDRAWAL_MENU, 'ArrowUpFromLine'),
  entry(8, ['Deposit', '充币'], assets, DEPOSIT_MENU, 'ArrowDownToLine'),
  entry(9, ['Transfer', '划转'], assets, 'tembix://account_transfer', 'ArrowLeftRight'),
  entry(
    10,
    ['Buy Crypto via Third Parties', '第三方买币'],
    assets,
    'tembix://creditCardBuyCrypto',
    'ShoppingBag',
  ),
  entry(11, ['Earn', '理财'], assets, 'tembix://earn', 'PiggyBank'),
  entry(12, ['Tembix Card', 'Tembix Card'], assets, 'tembix://zizav', 'CreditCard'),
  entry(13, ['Address Management', '地址管理'], tools, 'tembix://address_management', 'MapPin'),
  entry(14, ['Identity Verification', '身份认证'], other, 'tembix://kyc', 'BadgeCheck'),
  entry(15, ['Account Security', '账号安全'], other, 'tembix://safe_set', 'ShieldCheck'),
  entry(17, ['Announcement Center', '公告中心'], other, 'tembix://quick_entry_notice', 'Bell'),
  entry(
    18,
    ['Customer Service', '客服'],
    other,
    'tembix://quick_entry_customer_service',
    'Headphones',
  ),
  entry(16, ['Feedback', '建议反馈'], other, 'tembix://feedback', 'MessageSquare'),
  entry(19, ['About Us', '关于我们'], other, 'tembix://quick_entry_about', 'Info'),
  entry(20, ['Settings', '设置'], other, 'tembix://quick_entry_settings', 'Settings'),
];

/** IDs of the shortcuts for users who haven't chosen any. */
export const DEFAULT_ENTRY_IDS: readonly number[] = [7, 8, 9, 10, 11, 12];
export const MAX_QUICK_ENTRIES = 7;
