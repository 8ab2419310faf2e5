import { rooms } from '../school'

/** The room of the computer that a program plays a part of: `DEMO_ROOM`, counted from 1. */
export const roomOfProgram = () => rooms[Number(process.env.DEMO_ROOM ?? 1) - 1]
