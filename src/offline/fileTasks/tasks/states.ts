/** The states of a file task. "stoped" is stored with this spelling on every device. */
export type TaskState = 'pending' | 'waiting' | 'running' | 'paused' | 'stoped' | 'finished' | 'failed' | 'unknown';
