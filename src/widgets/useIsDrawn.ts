import { useEffect, useState } from 'react';

/** False until the view has been drawn: what only comes then keeps nobody from what he is here for. */
export function useIsDrawn(): boolean {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => {
    // The timer runs after the next frame.
    requestAnimationFrame(() => setTimeout(() => setDrawn(true)));
  }, []);
  return isDrawn;
}
