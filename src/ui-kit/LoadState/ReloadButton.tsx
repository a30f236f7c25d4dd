import { useText } from '@/texts';
import { Button } from '../Button/Button';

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
