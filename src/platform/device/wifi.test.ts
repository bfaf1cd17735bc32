/*
 * Checks, on a simulated Android phone, how the Wi-Fi functions turn the package's answers and
 * error codes into results or messages.
 */
import { NativeModules } from 'react-native';
import { wifiDisconnect, wifiInfo, wifiScan } from './wifi';

const mockPhone = {
  getCurrentWifiSSID: jest.fn(async () => 'LASER-01'),
  reScanAndLoadWifiList: jest.fn(async (): Promise<unknown> => []),
  disconnect: jest.fn(async () => true),
};
jest.mock('react-native-wifi-reborn', () => ({ __esModule: true, default: mockPhone }));
jest.mock('../client', () => ({ platformName: 'android' }));
// Without this native module, `open` refuses before it loads the package; an empty object is
// enough.
beforeAll(() => Object.assign(NativeModules, { WifiManager: {} }));

test('reads the name of a Wi-Fi without internet access, and reports why the system refuses a scan', async () => {
  expect(await wifiInfo()).toEqual({ connected: true, ssid: 'LASER-01' });
  // This code means that there is no Wi-Fi, which is a result and not an error.
  mockPhone.getCurrentWifiSSID.mockRejectedValue({ code: 'couldNotDetectSSID' });
  expect(await wifiInfo()).toEqual({ connected: false, ssid: '' });
  mockPhone.reScanAndLoadWifiList.mockResolvedValue("it's only allowed to scan 4 times");
  await expect(wifiScan()).rejects.toThrow('搜索过于频繁，请稍后重试');
  // The package resolves here, so `false` itself has to count as a failure.
  mockPhone.disconnect.mockResolvedValue(false);
  await expect(wifiDisconnect()).rejects.toThrow('断开Wi-Fi失败');
});
