/*
 * Shows a warning card that recommends a passkey, and leaves the adding itself to the caller
 * through `onAdd`.
 */
import { ShieldAlert } from 'lucide-react';
import { useVerificationMethods } from '@/data/security';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { useCanUsePasskeys } from '@/views/security/passkeys';

/** Recommends adding a passkey. Hidden once the account has one. */
export function PasskeyRiskBanner({ onAdd }: { readonly onAdd: () => unknown }) {
  const t = useText();
  const { hasPasskey } = useVerificationMethods();
  // Compared with `!== false` below, so the button is hidden only on a definite no. An undecided
  // value such as null or undefined would keep it.
  const canAdd = useCanUsePasskeys();
  // Has to stay below the hooks, as React needs the same hooks in the same order on each render.
  if (hasPasskey) return null;
  return (
    <Card className="mt-3 flex items-center gap-4 border border-warning/30 bg-warning/8 p-4">
      <div className="min-w-0 flex-1 space-y-3">
        <div>
          <h2 className="font-medium text-14">{t('mine_personalBioTips1')}</h2>
          <p className="mt-1 text-12 text-secondary">{t('mine_personalBioTips2')}</p>
        </div>
        {canAdd !== false && (
          <Button size="small" fit="loose" label={t('mine_passkeyAdd')} onClick={onAdd} />
        )}
      </div>
      <Icon icon={ShieldAlert} size={44} className="text-warning" />
    </Card>
  );
}
