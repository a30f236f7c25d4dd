import { useText } from '@/texts';
import { Button } from '../Button/Button';

/** Another try, wherever something is missing. */
export function ReloadButton({ onReload }: { readonly onReload: () => unknown }) {
  const t = useText();
  return (
    <Button
      kind="tonal"
      size="small"
      fit="loose"
      label={t('common_reload')}
      onClick={() => void onReload()}
    />
  );
}
