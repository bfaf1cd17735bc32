import { useEffect, useState } from 'react';

/** False until the view has been drawn. Use it to delay content that the first picture does not need. */
export function useIsDrawn(): boolean {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => {
    // This timer runs after the next frame.
    requestAnimationFrame(() => setTimeout(() => setDrawn(true)));
  }, []);
  return isDrawn;
}
