import type { LeaderProfile } from '@/data/copying/leaders';
import { leadSettingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import type { ChangeSettings } from './useLeadSettings';

const PARTS = [
  { name: 'enableAum', title: 'trade_aum', tips: 'trade_closeViewAumTips' },
  {
    name: 'enablePositionSize',
    title: 'trade_sizeOfPositions',
    tips: 'trade_closeViewPositonTips',
  },
  { name: 'enableFollowers', title: 'trade_follower', tips: 'trade_closeViewFollowerTips' },
] as const;

interface PrivacyRowsProps {
  readonly profile: LeaderProfile;
  readonly change: ChangeSettings;
}

/** Switches for what other users can see of the lead trader. */
export const PrivacyRows = (props: PrivacyRowsProps) =>
  PARTS.map((part) => <PrivacyRow key={part.name} {...props} {...part} />);

function PrivacyRow({
  profile,
  change,
  name,
  title,
  tips,
}: PrivacyRowsProps & (typeof PARTS)[number]) {
  const t = useText();
  return (
    <SwitchRow
      title={t(title)}
      description={t(tips)}
      checked={profile[name]}
      onChange={(isOn) => void change({ [name]: isOn })}
      disabled={useIsSending(leadSettingKey(name))}
    />
  );
}
