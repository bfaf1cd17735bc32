/*
 * Adds the remote inspection entry under menu entry 800, with a module that declares no rights
 * itself.
 */
import type { Feature } from '.';

const code = 'Lum_Glasses_Work_Tasks_hardware';

export const feature: Feature = {
  modules: [{ id: '82', code, name: '远程巡检', extData: {}, levels: ['PROJECT'] }],
  menu: [['802', '800', 'meeting', '远程巡检', 'RTCTasksPage', { icon: 'icon_main_meeting', moduleCode: code }]],
};
