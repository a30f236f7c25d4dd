import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';

export const NoFriends = () => (
  <EmptyState text={useText()('mine_inviteNoDataTip')} className="px-4 py-16" />
);
