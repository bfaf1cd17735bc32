/** The camera, microphone and connections of a phone that is alone in a meeting. */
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
