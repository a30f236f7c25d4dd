import { Camera } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface PhotoSlotProps {
  readonly label: string;
  /** What has been uploaded: shown from the phone itself, so that no copy is kept on the way. */
  readonly photo: File | undefined;
  readonly onClick: () => void;
}

export function PhotoSlot({ label, photo, onClick }: PhotoSlotProps) {
  const address = useAddressOf(photo);
  return (
    <PressableSurface
      onClick={onClick}
      aria-label={label}
      className="relative flex h-52 w-full flex-col items-center justify-center gap-4 overflow-clip rounded-xl border border-dashed border-line-strong bg-surface px-4"
    >
      {address && (
        <img src={address} alt="" className="absolute inset-0 size-full object-contain" />
      )}
      <span className="relative rounded-lg bg-fill-strong p-2.5">
        <Icon icon={Camera} size={28} />
      </span>
      {!address && <span className="text-12 text-secondary">{label}</span>}
    </PressableSurface>
  );
}

function useAddressOf(photo: File | undefined): string | null {
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    if (!photo) return;
    const made = URL.createObjectURL(photo);
    setAddress(made);
    return () => URL.revokeObjectURL(made);
  }, [photo]);
  return address;
}
