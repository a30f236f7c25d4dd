import type { PacketState } from '@/lib/redPackets';
import { l10nTranslate } from '@/texts';
import type { TagTone } from '@/ui-kit/Tag/Tag';
import type { CreatedPacket } from './RedPacket';

/** Text keys by `packetType`, which starts at 1. */
const KIND_TEXTS = ['', 'home_redpackLuckyType', 'home_redpackNormalType'];

/** For unknown kinds, returns the exchange's own text, which may be empty. */
export function kindText({
  packetType,
  packetTypeText,
}: Pick<CreatedPacket, 'packetType' | 'packetTypeText'>): string {
  const key = KIND_TEXTS[packetType];
  return key ? l10nTranslate(key) : packetTypeText;
}

export const greetingText = ({ greeting }: Pick<CreatedPacket, 'greeting'>): string =>
  greeting.trim() || l10nTranslate('home_redpackGreetingDefault');

export const STATE_DISPLAYS: Readonly<Record<PacketState, readonly [text: string, tone: TagTone]>> =
  {
    refunded: ['assets_redpackStatusRefunded', 'neutral'],
    allClaimed: ['assets_redpackSendStatusFullyClaimed', 'success'],
    expired: ['home_redpackStatusExpired', 'warning'],
    inProgress: ['assets_redpackSendStatusInProgress', 'accent'],
  };

export const nameText = (name: string, isSelf: boolean): string =>
  isSelf ? l10nTranslate('assets_redpackSelfName', { name }) : name || '--';
