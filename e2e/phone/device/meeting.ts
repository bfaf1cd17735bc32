/** Camera, microphone and lines of a phone, as far as a single one can tell: nobody else is in the meeting. */
export const installMeeting = () => {
  const open = new Set<object>();
  const track = (kind: string) => {
    const one = { kind, enabled: true, stop: () => void open.delete(one) };
    open.add(one);
    return one;
  };
  const getUserMedia = async ({ audio, video }: { audio: boolean; video: object | false }) => {
    const tracks = [...(audio ? [track('audio')] : []), ...(video ? [track('video')] : [])];
    return { getTracks: () => tracks, toURL: () => 'stream' };
  };
  jest.doMock('react-native-webrtc', () => ({
    mediaDevices: { getUserMedia },
    RTCPeerConnection: class {},
    RTCView: 'RTCView',
  }));
  return { countOpen: () => open.size };
};
