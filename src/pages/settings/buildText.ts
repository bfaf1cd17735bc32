import { BASE_CONFIG } from '#/core/env';

const { APP_BUILD_INFO } = BASE_CONFIG;

/** The commit and number of the build; a build made outside a repository has neither. */
export const buildText = APP_BUILD_INFO === '(.)' ? '' : APP_BUILD_INFO;
