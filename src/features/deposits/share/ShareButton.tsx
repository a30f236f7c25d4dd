import { Share2 } from 'lucide-react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';

/** Button at the end of the page. It stays visible while the user scrolls. */
export function ShareButton({ onClick }: { readonly onClick: (() => void) | undefined }) {
  const t = useText();
  return (
    <div className="page-foot sticky bottom-0 -mx-4 mt-auto -mb-[max(16px,var(--inset-bottom))] bg-page px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
      <Button icon={Share2} label={t('assets_commonShare')} onClick={onClick} />
    </div>
  );
}
