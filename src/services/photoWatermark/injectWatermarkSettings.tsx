import { type ComponentType, useEffect, useState } from 'react';
import { logError } from '#/core/log';

/**
 * Wraps a component that needs the watermark settings of its photos. The component appears when they are loaded, and
 * gets them as one property.
 */
export const injectWatermarkSettings =
  <Props extends object>(Component: ComponentType<Props>, name: keyof Props & string, load: () => unknown) =>
  (props: Partial<Props>) => {
    const [value, setValue] = useState<unknown>();
    useEffect(() => {
      Promise.resolve()
        .then(load)
        .then(setValue, (error) => logError('watermark settings', error));
    }, []);
    return value ? <Component {...({ [name]: value, ...props } as Props)} /> : null;
  };
