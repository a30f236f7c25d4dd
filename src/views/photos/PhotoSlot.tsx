import { Camera } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface PhotoSlotProps {
  readonly label: string;
  /**
   * Photo that was just uploaded. Displayed from the device: a download would leave a copy in a
   * cache.
   */
  readonly photo: File | undefined;
  /**
   * Short-lived URL of the photo that the exchange already has. The exchange forbids caching it.
   */
  readonly photoUrl?: string | undefined;
  readonly onClick: () => void;
}

/** Button to add a photo of an identity document. Shows the current photo. */
export function PhotoSlot({ label, photo, photoUrl, onClick }: PhotoSlotProps) {
  const uploadedPhotoUrl = useObjectUrl(photo);
  const source = uploadedPhotoUrl ?? photoUrl;
  const [failedUrl, setFailedUrl] = useState<string>();
  const displayedUrl = source && source !== failedUrl ? source : null;
  return (
    <PressableSurface
      onClick={onClick}
      aria-label={label}
      className="relative flex h-52 w-full flex-col items-center justify-center gap-4 overflow-clip rounded-xl border border-dashed border-line-strong bg-surface px-4"
    >
      {displayedUrl && (
        <img
          src={displayedUrl}
          alt=""
          referrerPolicy="no-referrer"
          onError={() => setFailedUrl(displayedUrl)}
          className="absolute inset-0 size-full object-contain"
        />
      )}
      <span className="relative rounded-lg bg-fill-strong p-2.5">
        <Icon icon={Camera} size={28} />
      </span>
      {!displayedUrl && <span className="text-12 text-secondary">{label}</span>}
    </PressableSurface>
  );
}

function useObjectUrl(photo: File | undefined): string | null {
  const [url, setUrl] = useState<string | null>(null);
  useEffect(() => {
    if (!photo) return;
    const objectUrl = URL.createObjectURL(photo);
    setUrl(objectUrl);
    return () => URL.revokeObjectURL(objectUrl);
  }, [photo]);
  return url;
}
