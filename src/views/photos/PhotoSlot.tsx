import { Camera } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface PhotoSlotProps {
  readonly label: string;
  /** What has been uploaded: shown from the phone itself, so that no copy is kept on the way. */
  readonly photo: File | undefined;
  /** Where the exchange shows the one that it has, for a short time; nothing on the way keeps it. */
  readonly address?: string | undefined;
  readonly onClick: () => void;
}

/** The place for a photo of one's papers. */
export function PhotoSlot({ label, photo, address, onClick }: PhotoSlotProps) {
  const own = useAddressOf(photo);
  const source = own ?? address;
  const [failed, setFailed] = useState<string>();
  const shown = source && source !== failed ? source : null;
  return (
    <PressableSurface
      onClick={onClick}
      aria-label={label}
      className="relative flex h-52 w-full flex-col items-center justify-center gap-4 overflow-clip rounded-xl border border-dashed border-line-strong bg-surface px-4"
    >
      {shown && (
        <img
          src={shown}
          alt=""
          referrerPolicy="no-referrer"
          onError={() => setFailed(shown)}
          className="absolute inset-0 size-full object-contain"
        />
      )}
      <span className="relative rounded-lg bg-fill-strong p-2.5">
        <Icon icon={Camera} size={28} />
      </span>
      {!shown && <span className="text-12 text-secondary">{label}</span>}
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
