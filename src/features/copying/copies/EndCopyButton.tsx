import { endCopyKey } from '@/data/copying/copies';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useCopyActions } from './useCopyActions';

interface EndCopyButtonProps {
  readonly uid: string;
  readonly onEnded: () => void;
}

/** Button to end the user's copy of a lead trader. */
export function EndCopyButton({ uid, onEnded }: EndCopyButtonProps) {
  const t = useText();
  const { end } = useCopyActions(uid);
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_unfollow')}
      loading={useIsSending(endCopyKey(uid))}
      onClick={async () => {
        if (await end()) onEnded();
      }}
    />
  );
}
